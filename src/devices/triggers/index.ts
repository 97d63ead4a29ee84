export { AlarmThresholdsSection } from "./AlarmThresholdsSection"
export { ControlsTab } from "./ControlsTab"
export type { TriggerRecord, TriggerUpdate } from "./model/trigger"
