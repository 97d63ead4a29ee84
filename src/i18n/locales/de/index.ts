import activity from "./activity.json"
import admin from "./admin.json"
import ai_chat from "./ai_chat.json"
import alarms from "./alarms.json"
import areas from "./areas.json"
import branding from "./branding.json"
import common from "./common.json"
import consent from "./consent.json"
import controls from "./controls.json"
import credits from "./credits.json"
import dashboard from "./dashboard.json"
import device from "./device.json"
import experts from "./experts.json"
import extensions from "./extensions.json"
import feeding_chart from "./feeding_chart.json"
import history from "./history.json"
import inventory from "./inventory.json"
import marketing from "./marketing.json"
import modules from "./modules.json"
import nav from "./nav.json"
import notifications from "./notifications.json"
import ombrix from "./ombrix.json"
import onboarding from "./onboarding.json"
import organizer from "./organizer.json"
import overview from "./overview.json"
import provisioning from "./provisioning.json"
import push from "./push.json"
import rooms from "./rooms.json"
import schedule_ai from "./schedule_ai.json"
import settings from "./settings.json"
import shops from "./shops.json"
import simulator from "./simulator.json"
import status from "./status.json"
import tags from "./tags.json"
import triggers from "./triggers.json"
import velkor_fan from "./velkor_fan.json"
import welcome from "./welcome.json"

export default {
  activity,
  admin,
  ai_chat,
  alarms,
  areas,
  branding,
  common,
  consent,
  controls,
  credits,
  dashboard,
  device,
  experts,
  extensions,
  feeding_chart,
  history,
  inventory,
  marketing,
  modules,
  nav,
  notifications,
  ombrix,
  onboarding,
  organizer,
  overview,
  provisioning,
  push,
  rooms,
  schedule_ai,
  settings,
  shops,
  simulator,
  status,
  tags,
  triggers,
  velkor_fan,
  welcome,
}
