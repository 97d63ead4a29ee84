import alarms from "./alarms.json"
import areas from "./areas.json"
import common from "./common.json"
import dashboard from "./dashboard.json"
import device from "./device.json"
import inventory from "./inventory.json"
import nav from "./nav.json"
import notifications from "./notifications.json"
import onboarding from "./onboarding.json"
import overview from "./overview.json"
import rooms from "./rooms.json"
import settings from "./settings.json"
import status from "./status.json"
import welcome from "./welcome.json"

export default {
  alarms,
  areas,
  common,
  dashboard,
  device,
  inventory,
  nav,
  notifications,
  onboarding,
  overview,
  rooms,
  settings,
  status,
  welcome,
}
