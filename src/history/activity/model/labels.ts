import type { ActivityRecord } from "@/core/activity"
import { type Translate, tKey } from "@/i18n"

const ACTIVITY_CONTROL_LABEL_KEYS = new Map([
  ["co2_setpoint", "velkor_fan.co2.setpoint"],
  ["co2_hysteresis", "velkor_fan.co2.hysteresis"],
  ["exh_min_day", "velkor_fan.fan.min_day"],
  ["exh_max_day", "velkor_fan.fan.max_day"],
  ["exh_min_night", "velkor_fan.fan.min_night"],
  ["exh_max_night", "velkor_fan.fan.max_night"],
  ["light_on_h", "velkor_fan.light.on_hour"],
  ["light_on_m", "velkor_fan.light.on_minute"],
  ["light_off_h", "velkor_fan.light.off_hour"],
  ["light_off_m", "velkor_fan.light.off_minute"],
  ["lcd_brightness", "velkor_fan.general.lcd_brightness"],
  ["photo_level", "velkor_fan.general.photosensor_level"],
  ["photo_switch", "velkor_fan.general.photosensor_switch_percent"],
])

const CONTROLLER_PREFIX = "co2_fan."

/** For ids that no text names: `exh_min_day` becomes "Exh Min Day". */
export function humanizeActivityId(id: string): string {
  return id
    .replace(/^co2_fan\./, "")
    .replace(/[._]+/g, " ")
    .replace(/(?<!\w)\w/g, (letter) => letter.toUpperCase())
}

export function activityScreenLabel(id: string | null | undefined, t: Translate): string {
  if (!id) return t("activity.app_name", "Aplicación")
  const key = id.startsWith(CONTROLLER_PREFIX)
    ? `velkor_fan.tabs.${id.slice(CONTROLLER_PREFIX.length)}`
    : `nav.${id}`
  return t(tKey(key), humanizeActivityId(id))
}

export function activityControlLabel(id: string | null | undefined, t: Translate): string {
  if (!id) return t("activity.control", "Control")
  const relay = /^exit([1-4])\.manual_relay$/.exec(id)
  if (relay) return t("activity.manual_relay", { exit: relay[1] })
  const schedule = /^exit([1-4])\.timer([1-9]|1[0-2])\.schedule$/.exec(id)
  if (schedule) return t("activity.timer_schedule", { exit: schedule[1], timer: schedule[2] })
  const key = ACTIVITY_CONTROL_LABEL_KEYS.get(id)
  return key ? t(tKey(key), humanizeActivityId(id)) : humanizeActivityId(id)
}

/** The names of devices, and of the areas they stand in, by device. */
export interface ActivityPlaces {
  deviceNames: Readonly<Record<string, string>>
  deviceAreaNames: Readonly<Record<string, string>>
  /** Until the devices have been read, nobody can say that one is gone. */
  areDevicesKnown: boolean
}

export function activityDeviceName(
  id: string,
  { deviceNames, areDevicesKnown }: ActivityPlaces,
  t: Translate,
): string {
  const unlisted = areDevicesKnown ? t("activity.device.unavailable", "Equipo no disponible") : "…"
  return deviceNames[id] ?? unlisted
}

export function activityDeviceLabel(
  id: string | null,
  places: ActivityPlaces,
  t: Translate,
): string {
  if (!id) return t("activity.device.app", "Aplicación")
  const name = activityDeviceName(id, places, t)
  const area = places.deviceAreaNames[id]
  return area ? `${name} · ${area}` : name
}

export function activityEventTitle(
  { event_type, screen_id, control_id }: ActivityRecord,
  t: Translate,
): string {
  if (event_type === "app_opened") return t("activity.event.app_opened", "Abriste Caldrimo")
  if (event_type === "control_touched") return activityControlLabel(control_id, t)
  return t("activity.event.screen_viewed", "Abriste {{screen}}", {
    screen: activityScreenLabel(screen_id, t),
  })
}
