export {
  defaultTabRoute,
  getDefaultNavTab,
  installNavTabBridge,
  registerNavTabNavigator,
  requestTab,
  setDefaultNavTab,
  tabFromPath,
} from "./currentTab"
export {
  clearRoomParam,
  ROOM_PARAM_EVENT,
  type RoomParamChange,
  readRoomParam,
  setRoomParam,
} from "./roomParam"
export {
  DEFAULT_TAB_ROUTE,
  type HistoryMode,
  historyLocation,
  ROUTE_BY_TAB,
  ROUTE_TAB_KEYS,
  routeForTab,
  type TabId,
} from "./tabs"
export { useLeaveGuard } from "./useLeaveGuard"
