import { readTimestamp } from "@/live/stats"
import {
  normalizeTelemetry,
  readBooleanField,
  readFlag,
  type TelemetryMap,
  toFiniteNumber,
} from "@/live/telemetry"

/** Values of one source, each with the time at which it was reported, when that is known. */
export interface TimedValues {
  values: TelemetryMap
  keyAt: Readonly<Record<string, number>>
  at: number | null
  sensorsAt: number | null
}

export interface DeviceSnapshotItem {
  device_id: string
  telemetry?: { metrics?: Record<string, unknown> | null; timestamp?: unknown } | null
  output?: {
    states?: Record<string, unknown> | null
    reported_at?: unknown
    sensors_reported_at?: unknown
  } | null
}

export const NO_VALUES: TimedValues = { values: {}, keyAt: {}, at: null, sensorsAt: null }

export const AHEAD_LIMIT_MS = 120_000

const SENSORS = {
  temp_1_c: { metric: "temperature", state: "actual_temperature" },
  humidity_rh: { metric: "humidity", state: "actual_humidity" },
  co2_ppm: { metric: "co2_ppm", state: "co2_ppm" },
  light_raw: { metric: "light_raw", state: "light_raw" },
} as const

// The second temperature is reported among the outputs.
const NUMBERS = ["fan_in_pct", "fan_out_pct", "light_pct", "temp2_c"] as const
const EXITS = [1, 2, 3, 4] as const
const OUTPUT_KEYS = [...NUMBERS, ...EXITS.map((exit) => `out_${exit}_state` as const)]

function isSensorKey(key: string): boolean {
  return Object.hasOwn(SENSORS, key)
}

function newest(left: number | null, right: number | null): number | null {
  if (left === null || right === null) return left ?? right
  return Math.max(left, right)
}

/** A time well ahead of now comes from a device clock that runs wrong, and says nothing. */
function reportTime(text: unknown, now: number): number | null {
  const time = readTimestamp(text)
  return time === null || time > now + AHEAD_LIMIT_MS ? null : time
}

const isFilled = (record: object | null | undefined) =>
  Boolean(record && Object.keys(record).length > 0)

export function snapshotToTimedValues(
  item: DeviceSnapshotItem | undefined,
  now: number,
): TimedValues {
  if (!item) return NO_VALUES
  const metrics = item.telemetry?.metrics ?? {}
  const states = item.output?.states ?? {}
  const telemetryAt = isFilled(metrics) ? reportTime(item.telemetry?.timestamp, now) : null
  const outputAt = isFilled(states) ? reportTime(item.output?.reported_at, now) : null
  const values: Record<string, number | boolean> = {}
  const keyAt: Record<string, number> = {}
  let hasMetric = false

  const take = (key: string, value: number | boolean | null, at: number | null) => {
    if (value === null) return
    values[key] = value
    if (at !== null) keyAt[key] = at
  }
  for (const [key, { metric, state }] of Object.entries(SENSORS)) {
    const measured = toFiniteNumber(metrics[metric])
    if (measured !== null) hasMetric = true
    if (measured !== null) take(key, measured, telemetryAt)
    else take(key, toFiniteNumber(states[state]), outputAt)
  }
  for (const key of NUMBERS) take(key, toFiniteNumber(states[key]), outputAt)
  for (const exit of EXITS) {
    const on =
      readFlag(states[`out_${exit}_state`]) ??
      readBooleanField(states, `relay_${exit}_state`, `output_e${exit}`)
    take(`out_${exit}_state`, on, outputAt)
  }
  return {
    values: values as TelemetryMap,
    keyAt,
    at: newest(telemetryAt, outputAt),
    sensorsAt: newest(
      hasMetric ? telemetryAt : null,
      reportTime(item.output?.sensors_reported_at, now),
    ),
  }
}

/** Values received since the screen opened, with the times that outlive it. */
export function liveTelemetryToTimedValues(
  values: TelemetryMap | undefined,
  receivedAt: Readonly<Record<string, number>> | undefined,
  now: number,
): TimedValues {
  const keyAt: Record<string, number> = {}
  let at: number | null = null
  let sensorsAt: number | null = null
  for (const [key, time] of Object.entries(receivedAt ?? {})) {
    if (time > now + AHEAD_LIMIT_MS) continue
    keyAt[key] = time
    at = newest(at, time)
    if (isSensorKey(key)) sensorsAt = newest(sensorsAt, time)
  }
  return { values: values ?? {}, keyAt, at, sensorsAt }
}

export function outputsToTimedValues(
  message: { [field: string]: unknown },
  now: number,
): TimedValues {
  const normalized = normalizeTelemetry(message.states)
  const time = reportTime(message.reported_at, now) ?? now
  const kept = OUTPUT_KEYS.filter((key) => normalized[key] != null)
  return {
    values: Object.fromEntries(kept.map((key) => [key, normalized[key]])),
    keyAt: Object.fromEntries(kept.map((key) => [key, time])),
    at: kept.length > 0 ? time : null,
    sensorsAt: null,
  }
}

/** The next report of one source stands, whatever its clock says. */
export function followTimedValues(
  before: TimedValues | undefined,
  report: TimedValues,
): TimedValues {
  return {
    ...report,
    values: { ...before?.values, ...report.values },
    keyAt: { ...before?.keyAt, ...report.keyAt },
  }
}

/** The newest report of each key wins, a tie goes to the overlay; without a time it fills a gap. */
export function mergeTimedValues(base: TimedValues, overlay: TimedValues): TimedValues {
  const values: Record<string, unknown> = { ...base.values }
  const keyAt: Record<string, number> = { ...base.keyAt }
  for (const [key, value] of Object.entries(overlay.values)) {
    const at = overlay.keyAt[key]
    const isNewer = at !== undefined && at >= (keyAt[key] ?? Number.NEGATIVE_INFINITY)
    if (values[key] !== undefined && !isNewer) continue
    values[key] = value
    if (at !== undefined) keyAt[key] = at
  }
  return {
    values: values as TelemetryMap,
    keyAt,
    at: newest(base.at, overlay.at),
    sensorsAt: newest(base.sensorsAt, overlay.sensorsAt),
  }
}
