export { DeviceAlarmsSheet } from "./DeviceAlarmsSheet"
export { type DeviceAlarm, type DeviceAlarmPage, hasAlarmConfig } from "./model/alarm"
export { deviceAlarmQueries } from "./queries"
export { useAlarmNews } from "./useAlarmNews"
