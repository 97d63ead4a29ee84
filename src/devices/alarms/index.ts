export { DeviceAlarmsSheet } from "./DeviceAlarmsSheet"
export type { DeviceAlarm, DeviceAlarmPage } from "./model/alarm"
export { deviceAlarmQueries } from "./queries"
export { useAlarmNews } from "./useAlarmNews"
