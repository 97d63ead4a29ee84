export { findDirtyTab, findWaitingTab, isTabDirty } from "./tabDirty"
export { useDeparture } from "./useDeparture"
export { useLeaveQuestion } from "./useLeaveQuestion"
