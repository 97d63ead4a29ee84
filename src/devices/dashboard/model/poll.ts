import { readTimestamp } from "@/live/stats"
import { readBooleanField, type TelemetryMap, toFiniteNumber } from "@/live/telemetry"

type Fields = Record<string, unknown>

/** The bodies of the three answers; a failed request has none. */
export interface PollAnswers {
  latest?: unknown
  output?: unknown
  setpoint?: unknown
}

const LATEST: [key: keyof TelemetryMap, names: string[]][] = [
  ["temp_1_c", ["temp_c", "temperature", "temp"]],
  ["humidity_rh", ["humidity", "humidity_rh", "hum"]],
  ["co2_ppm", ["co2", "co2_ppm"]],
]

const STATES: [key: keyof TelemetryMap, name: string][] = [
  ["wifi_rssi", "wifi_rssi"],
  ["controller_state", "controller_state"],
  ["sensor_type", "sensor_type"],
  ["co2_valve", "co2_valve"],
  ["light_state", "light_state"],
  ["light_raw", "light_raw"],
  ["fan_in_pct", "fan_in_pct"],
  ["fan_out_pct", "fan_out_pct"],
  ["light_pct", "light_pct"],
  ["temp2_c", "temp2_c"],
  ["alm_bitmask", "alm_bitmask"],
  ["day_mode", "day_mode"],
  ["operating_mode", "operating_mode"],
  ["co2_step", "co2_step"],
  ["temp_1_c", "actual_temperature"],
  ["humidity_rh", "actual_humidity"],
  ["co2_ppm", "co2_ppm"],
]

const SETTINGS: [key: keyof TelemetryMap, names: string[]][] = [
  ["csp", ["csp", "co2_setpoint"]],
  ["chys", ["chys", "co2_hysteresis"]],
]

export function asFields(value: unknown): Fields | undefined {
  return typeof value === "object" && value !== null ? (value as Fields) : undefined
}

function firstNumber(sources: (Fields | undefined)[], names: string[]): number | null {
  for (const source of sources) {
    for (const name of names) {
      const value = toFiniteNumber(source?.[name])
      if (value !== null) return value
    }
  }
  return null
}

/** The values of one poll, unscaled; a later source overwrites an earlier one. */
export function readPollAnswers({ latest, output, setpoint }: PollAnswers): TelemetryMap {
  const values: Fields = {}
  const take = (key: string, value: number | boolean | null) => {
    if (value !== null) values[key] = value
  }

  const body = asFields(latest)
  const metrics = asFields(body?.metrics) ?? asFields(body?.data) ?? body
  for (const [key, names] of LATEST) take(key, firstNumber([metrics], names))

  const states = asFields(asFields(output)?.states)
  if (states) {
    for (const exit of [1, 2, 3, 4]) {
      const on = readBooleanField(states, `relay_${exit}_state`, `output_e${exit}`)
      take(`out_${exit}_state`, on)
    }
    for (const [key, name] of STATES) take(key, toFiniteNumber(states[name]))
    values.sensors_reported_at = readTimestamp(asFields(output)?.sensors_reported_at)
  }

  const settings = asFields(setpoint)
  for (const [key, names] of SETTINGS) {
    take(key, firstNumber([settings, asFields(settings?.targets)], names))
  }
  return values as TelemetryMap
}

/** When the device made the newest report that the answers hold. */
export function pollReportTime({ latest, output }: PollAnswers): number | null {
  const times = [asFields(latest)?.timestamp, asFields(output)?.reported_at]
    .map(readTimestamp)
    .filter((time) => time !== null)
  return times.length > 0 ? Math.max(...times) : null
}
