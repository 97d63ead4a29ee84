export { LocalLabelBadge } from "./LocalLabelBadge"
export { LocalLabelPicker } from "./LocalLabelPicker"
export { useItemLabels } from "./useLabels"
