import ai_chat from "./ai_chat.json"
import alarms from "./alarms.json"
import areas from "./areas.json"
import common from "./common.json"
import consent from "./consent.json"
import controls from "./controls.json"
import dashboard from "./dashboard.json"
import device from "./device.json"
import history from "./history.json"
import inventory from "./inventory.json"
import marketing from "./marketing.json"
import nav from "./nav.json"
import notifications from "./notifications.json"
import onboarding from "./onboarding.json"
import organizer from "./organizer.json"
import overview from "./overview.json"
import push from "./push.json"
import rooms from "./rooms.json"
import schedule_ai from "./schedule_ai.json"
import settings from "./settings.json"
import status from "./status.json"
import tags from "./tags.json"
import triggers from "./triggers.json"
import velkor_fan from "./velkor_fan.json"
import welcome from "./welcome.json"

export default {
  ai_chat,
  alarms,
  areas,
  common,
  consent,
  controls,
  dashboard,
  device,
  history,
  inventory,
  marketing,
  nav,
  notifications,
  onboarding,
  organizer,
  overview,
  push,
  rooms,
  schedule_ai,
  settings,
  status,
  tags,
  triggers,
  velkor_fan,
  welcome,
}
