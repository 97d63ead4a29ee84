import {
  CO2_UPDATE_KEYS,
  EXIT_NAME_KEYS,
  EXIT_TIMER_COUNT,
  EXIT_TIMER_FIELDS,
  EXIT_UPDATE_KEYS,
  FAN_UPDATE_KEYS,
  GENERAL_UPDATE_KEYS,
  LIGHT_UPDATE_KEYS,
} from "@/controller/fields"

const TRACKED_KEYS = new Set<string>([
  ...CO2_UPDATE_KEYS,
  ...FAN_UPDATE_KEYS,
  ...LIGHT_UPDATE_KEYS,
  ...EXIT_UPDATE_KEYS,
  ...EXIT_NAME_KEYS,
  ...GENERAL_UPDATE_KEYS,
])

const TIMER_KEY = new RegExp(`^exit([1-4])_t(\\d+)_(${EXIT_TIMER_FIELDS.join("|")})$`)

function controlFor(key: string): string | undefined {
  if (TRACKED_KEYS.has(key)) return key
  const [, exit, timer] = TIMER_KEY.exec(key) ?? []
  const slot = Number(timer)
  return slot >= 1 && slot <= EXIT_TIMER_COUNT ? `exit${exit}.timer${slot}.schedule` : undefined
}

export function presetActivityEvents(payload: object, deviceId: string) {
  const controls = Object.keys(payload)
    .map(controlFor)
    .filter((control) => control !== undefined)
  return [...new Set(controls)].map((controlId) => ({
    eventType: "control_touched" as const,
    screenId: "co2_fan.general",
    deviceId,
    controlId,
  }))
}
