import type { Translate } from "@/i18n"
import { ALARM_SENSOR_GROUPS, ALARM_TYPE_SENSOR, type AlarmSensorGroup } from "./thresholds"

export function sensorTitle({ sensor, fallbackTitle }: AlarmSensorGroup, t: Translate): string {
  return t(`alarms.group_${sensor}`, fallbackTitle)
}

/** What people call an alarm of this type; a type that only the service knows stands for itself. */
export function alarmTitle(type: string | null | undefined, t: Translate): string {
  if (!type) return t("alarms.alarm")
  const sensor = ALARM_TYPE_SENSOR.get(type)
  const group = ALARM_SENSOR_GROUPS.find((one) => one.sensor === sensor)
  if (!group) return type
  const title = sensorTitle(group, t)
  if (type.endsWith("_high")) return `${title} · ${t("alarms.high")}`
  if (type.endsWith("_low")) return `${title} · ${t("alarms.low")}`
  return title
}
