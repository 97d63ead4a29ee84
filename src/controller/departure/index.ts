export { isAnyTabDirty, isAnyTabWaiting, isTabDirty } from "./tabDirty"
export { useDeparture } from "./useDeparture"
export { useLeaveQuestion } from "./useLeaveQuestion"
