export { AlarmThresholdsSection } from "./AlarmThresholdsSection"
export { ControlsTab } from "./ControlsTab"
export { alarmTitle } from "./model/alarmTitle"
export type { TriggerRecord, TriggerUpdate } from "./model/trigger"
