export {
  defaultTabRoute,
  registerNavTabNavigator,
  requestTab,
  setDefaultNavTab,
  tabFromPath,
} from "./currentTab"
export {
  clearRoomParam,
  readRoomParam,
  setRoomParam,
} from "./roomParam"
export {
  type HistoryMode,
  historyLocation,
  ROUTE_TAB_KEYS,
  routeForTab,
  type TabId,
} from "./tabs"
export { UnsavedQuestion } from "./UnsavedQuestion"
export {
  askUnsaved,
  type LeaveGuard,
  useLeaveGuard,
  useScreenLayout,
  useUnsaved,
} from "./unsaved"
export { askToLeave, useGuardedRouter } from "./useGuardedRouter"
