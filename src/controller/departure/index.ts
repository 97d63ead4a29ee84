export { isAnyTabDirty, isTabDirty, mayAnyTabWait } from "./tabDirty"
export { useDeparture } from "./useDeparture"
export { useLeaveQuestion } from "./useLeaveQuestion"
