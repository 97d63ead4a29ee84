export { LocalLabelBadge } from "./LocalLabelBadge"
export { LocalLabelPicker } from "./LocalLabelPicker"
export { useItemLabels, useLabelsOfNotes } from "./useLabels"
