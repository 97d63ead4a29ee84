export { type TimelineEditing, type TimelineFocus, TimelineView } from "./TimelineView"
export { usePageActive } from "./usePageActive"
