/*
 * Gathers the JSON tables beside it into one object by namespace.
 */
import dashboard from "./dashboard.json"
import nav from "./nav.json"
import rooms from "./rooms.json"
import settings from "./settings.json"

export default {
  dashboard,
  nav,
  rooms,
  settings,
}
