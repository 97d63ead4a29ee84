import activity from "./activity.json"
import admin from "./admin.json"
import branding from "./branding.json"
import dashboard from "./dashboard.json"
import feeding_chart from "./feeding_chart.json"
import history from "./history.json"
import inventory from "./inventory.json"
import modules from "./modules.json"
import nav from "./nav.json"
import organizer from "./organizer.json"
import provisioning from "./provisioning.json"
import rooms from "./rooms.json"
import settings from "./settings.json"
import shops from "./shops.json"
import velkor_fan from "./velkor_fan.json"
import welcome from "./welcome.json"

export default {
  activity,
  admin,
  branding,
  dashboard,
  feeding_chart,
  history,
  inventory,
  modules,
  nav,
  organizer,
  provisioning,
  rooms,
  settings,
  shops,
  velkor_fan,
  welcome,
}
