import { type DeviceClockReport, parseDeviceClockReport } from "./deviceClock"
import { isObject, readBooleanField, readFlag, toFiniteNumber } from "./readValue"

export type TelemetrySample = Record<string, unknown>

/*
 * A new kind of sensor needs an entry here and in seven other lists, which differ on purpose: what is
 * reported, charted, shown live, drawn on plans and offered to rules isn't the same.
 *   live/stats/model/sensors.ts, live/views/model/liveMetrics.ts, live/views/model/timedValues.ts,
 *   history/sensors/model/catalogue.ts, areas/plan/model/snapshot.ts, devices/ioCatalog/model/catalog.ts,
 *   devices/dashboard/model/poll.ts
 */
type NumberKey =
  | "temp_1_c"
  | "temp_2_c"
  | "temp2_c"
  | "humidity_rh"
  | "co2_ppm"
  | "fan_in_pct"
  | "fan_out_pct"
  | "light_pct"
  | "csp"
  | "chys"
  | "co2_step"
  | "record_temp_low"
  | "record_temp_high"
  | "record_humi_low"
  | "record_humi_high"
  | "record_temp2_low"
  | "record_temp2_high"
  | "record_co2_low"
  | "record_co2_high"
  | "wifi_rssi"
  | "controller_state"
  | "sensor_type"
  | "co2_valve"
  | "light_state"
  | "light_raw"
  | "alm_bitmask"
  | "day_mode"
  | "operating_mode"
  | "sensors_reported_at"

type ExitKey = `out_${1 | 2 | 3 | 4}_state`

export type TelemetryMap = { [key in NumberKey]?: number | null } & {
  [key in ExitKey]?: boolean | null
} & {
  co2_state?: unknown
  status_icons?: unknown
  time_now?: unknown
  schedule_timer?: unknown
  show_metrics?: unknown
  name?: string
  device_clock_report?: DeviceClockReport
}

const EXITS = [1, 2, 3, 4] as const

const LONG_NAMES: [key: NumberKey, names: string[]][] = [
  ["temp_1_c", ["temp_c", "temperature"]],
  ["humidity_rh", ["humidity", "humidity_rh"]],
  ["co2_ppm", ["co2", "co2_ppm"]],
  ["fan_in_pct", ["output_fi"]],
  ["fan_out_pct", ["output_fo"]],
  ["light_pct", ["output_lp"]],
  ["csp", ["cfg_cc_csp"]],
  ["chys", ["cfg_cc_chys"]],
  ["co2_step", ["co2_step", "co2_state"]],
]

const FLAT_READINGS: NumberKey[] = [
  "humidity_rh",
  "co2_ppm",
  "fan_in_pct",
  "fan_out_pct",
  "light_pct",
]

const FLAT_SETTINGS: NumberKey[] = [
  "csp",
  "chys",
  "temp_2_c",
  "record_temp_low",
  "record_temp_high",
  "record_humi_low",
  "record_humi_high",
  "record_temp2_low",
  "record_temp2_high",
  "record_co2_low",
  "record_co2_high",
]

const FLAT_STATES: NumberKey[] = [
  "wifi_rssi",
  "controller_state",
  "sensor_type",
  "co2_valve",
  "light_state",
  "light_raw",
  "temp2_c",
  "alm_bitmask",
  "day_mode",
  "operating_mode",
]

function firstNumber(record: Record<string, unknown>, names: string[]): number | null {
  for (const name of names) {
    const value = toFiniteNumber(record[name])
    if (value !== null) return value
  }
  return null
}

// Controllers send tenths of a degree, newer ones hundredths; no tent is above 50 °C.
function scaleRawTemperature(raw: number): number {
  return raw > 500 ? raw / 100 : raw / 10
}

function set(map: TelemetryMap, key: NumberKey, value: number | null): void {
  if (value !== null) map[key] = value
}

function readFrames(sample: TelemetrySample, map: TelemetryMap): void {
  if (isObject(sample.s)) {
    const temperature = toFiniteNumber(sample.s.t)
    const humidity = toFiniteNumber(sample.s.h)
    set(map, "temp_1_c", temperature === null ? null : scaleRawTemperature(temperature))
    set(map, "humidity_rh", humidity === null ? null : humidity / 10)
    set(map, "co2_ppm", toFiniteNumber(sample.s.c))
  }
  if (isObject(sample.o)) {
    for (const exit of EXITS) {
      const level = toFiniteNumber(sample.o[`e${exit}`])
      if (level !== null) map[`out_${exit}_state`] = level > 0
    }
    set(map, "fan_in_pct", toFiniteNumber(sample.o.fi))
    set(map, "fan_out_pct", toFiniteNumber(sample.o.fo))
  }
  if (isObject(sample.c)) {
    set(map, "csp", toFiniteNumber(sample.c.csp))
    set(map, "chys", toFiniteNumber(sample.c.chys))
  }
}

function readExits(record: Record<string, unknown>, map: TelemetryMap): void {
  for (const exit of EXITS) {
    const on = readBooleanField(record, `relay_${exit}_state`, `output_e${exit}`)
    if (on !== null) map[`out_${exit}_state`] = on
  }
}

function readFlatFields(sample: TelemetrySample, map: TelemetryMap): void {
  const temperature = toFiniteNumber(sample.temp_1_c)
  set(map, "temp_1_c", temperature === null ? null : scaleRawTemperature(temperature))
  for (const key of FLAT_READINGS) set(map, key, toFiniteNumber(sample[key]))
  for (const exit of EXITS) {
    const on = readFlag(sample[`out_${exit}_state`])
    if (on !== null) map[`out_${exit}_state`] = on
  }
  readExits(sample, map)
  for (const key of FLAT_SETTINGS) set(map, key, toFiniteNumber(sample[key]))

  if (sample.status_icons !== undefined) map.status_icons = sample.status_icons
  if (sample.time_now) map.time_now = sample.time_now
  if (sample.schedule_timer) map.schedule_timer = sample.schedule_timer
  if (sample.co2_state !== undefined) map.co2_state = sample.co2_state
  if (sample.co2_step !== undefined) map.co2_step = toFiniteNumber(sample.co2_step)
  else if (map.co2_step === undefined) set(map, "co2_step", toFiniteNumber(sample.co2_state))

  for (const key of FLAT_STATES) set(map, key, toFiniteNumber(sample[key]))
  if (sample.show_metrics !== undefined) map.show_metrics = sample.show_metrics
  const name = sample.name || sample.device_name
  if (name) map.name = String(name)
}

export function normalizeTelemetry(sample: unknown): TelemetryMap {
  const map: TelemetryMap = {}
  if (!isObject(sample)) return map
  readFrames(sample, map)
  if (isObject(sample.metrics)) {
    for (const [key, names] of LONG_NAMES) set(map, key, firstNumber(sample.metrics, names))
    readExits(sample.metrics, map)
  }
  readFlatFields(sample, map)
  const clock = parseDeviceClockReport(sample)
  if (clock) map.device_clock_report = clock
  return map
}
