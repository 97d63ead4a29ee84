export { TimelineClipDetailSheet } from "./TimelineClipDetailSheet"
