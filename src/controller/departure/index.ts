export { isAnyTabDirty } from "./tabDirty"
export { useDeparture } from "./useDeparture"
