export { DeviceAlarmsSheet } from "./DeviceAlarmsSheet"
export type { DeviceAlarm } from "./model/alarm"
export { deviceAlarmQueries } from "./queries"
