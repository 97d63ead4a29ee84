import { z } from "zod"
import { getSensorMeta, isValidSensorValue, type SensorMeta } from "./sensors"

export const telemetryStatsSchema = z.object({
  bucket_size: z.number().min(0),
  series: z.array(
    z.object({
      device_id: z.string().min(1),
      key: z.string().min(1),
      data: z.array(z.tuple([z.string().min(1), z.number().nullable()])),
    }),
  ),
})

export type TelemetryStats = z.infer<typeof telemetryStatsSchema>

export interface TrendPoint {
  /** Whole seconds since the epoch. */
  time: number
  value: number
}

export interface SensorSeries extends SensorMeta {
  sensorKey: string
  points: TrendPoint[]
}

/** Times without a zone are UTC; the browser would read them as local. */
export function normalizeIsoTimestamp(text: string): string {
  return /(Z|[+-]\d{2}:?\d{2})$/.test(text) ? text : `${text}Z`
}

/** Milliseconds since the epoch; null for anything that names no moment. */
export function readTimestamp(text: unknown): number | null {
  const time = typeof text === "string" ? Date.parse(normalizeIsoTimestamp(text)) : Number.NaN
  return Number.isNaN(time) ? null : time
}

function toPoints(key: string, data: TelemetryStats["series"][number]["data"]): TrendPoint[] {
  const bySecond = new Map<number, number>()
  for (const [timestamp, value] of data) {
    if (value === null || !isValidSensorValue(key, value)) continue
    const at = readTimestamp(timestamp)
    if (at === null) continue
    const time = Math.floor(at / 1000)
    if (bySecond.has(time)) continue
    bySecond.set(time, value)
  }
  return [...bySecond]
    .map(([time, value]) => ({ time, value }))
    .sort((left, right) => left.time - right.time)
}

export function statsToSeries(stats: TelemetryStats, deviceId: string): SensorSeries[] {
  return stats.series
    .filter((series) => series.device_id === deviceId)
    .map(({ key, data }) => ({
      sensorKey: key,
      ...getSensorMeta(key),
      points: toPoints(key, data),
    }))
    .filter((series) => series.points.length > 0)
}
