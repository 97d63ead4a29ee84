export { type TimelineEditing, TimelineView } from "./TimelineView"
export { usePageActive } from "./usePageActive"
