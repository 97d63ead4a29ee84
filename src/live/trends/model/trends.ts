import { computeVpdKpa } from "@/live/records"
import {
  canonicalSensorKey,
  isValidSensorValue,
  type SensorSeries,
  type TrendPoint,
} from "@/live/stats"

export type TrendMetric = "temp" | "temp2" | "humidity" | "co2" | "vpd"
export type Trends = Partial<Record<TrendMetric, TrendPoint[]>>

export const TREND_HOUR_OPTIONS = [3, 6] as const

/** The least span of values that a sparkline's height stands for, so that noise stays small. */
export const TREND_MIN_SPAN: Record<TrendMetric, number> = {
  temp: 2,
  temp2: 2,
  humidity: 10,
  co2: 100,
  vpd: 0.3,
}

/** A span of time in epoch seconds. */
export interface TrendWindow {
  startSec: number
  endSec: number
}

/** Ends on a whole minute, so reads within one minute ask for the same span. */
export function computeTrendWindow(nowMs: number, hours: number): TrendWindow {
  const endSec = Math.floor(nowMs / 60_000) * 60
  return { startSec: endSec - hours * 3600, endSec }
}

export function filterPointsToWindow(
  points: readonly TrendPoint[],
  { startSec, endSec }: TrendWindow,
): TrendPoint[] {
  return points.filter(({ time }) => time >= startSec && time <= endSec)
}

export function summarizePoints(points: readonly TrendPoint[]) {
  if (points.length === 0) return null
  let min = Number.POSITIVE_INFINITY
  let max = Number.NEGATIVE_INFINITY
  let sum = 0
  for (const { value } of points) {
    min = Math.min(min, value)
    max = Math.max(max, value)
    sum += value
  }
  return { min, avg: sum / points.length, max }
}

/** The fullest series of each sensor, and the VPD where temperature and humidity share a second. */
export function trendsFromSeries(series: readonly SensorSeries[]): Trends {
  const fullest = (metric: TrendMetric) =>
    series
      .filter(({ sensorKey }) => canonicalSensorKey(sensorKey) === metric)
      .reduce<TrendPoint[]>((best, { points }) => (points.length > best.length ? points : best), [])
  const temp = fullest("temp")
  const humidity = fullest("humidity")
  const found: [TrendMetric, TrendPoint[]][] = [
    ["temp", temp],
    ["temp2", fullest("temp2")],
    ["humidity", humidity],
    ["co2", fullest("co2")],
    ["vpd", vpdPoints(temp, humidity)],
  ]
  return Object.fromEntries(found.filter(([, points]) => points.length > 0))
}

function vpdPoints(temp: readonly TrendPoint[], humidity: readonly TrendPoint[]): TrendPoint[] {
  const humidityAt = new Map(humidity.map(({ time, value }) => [time, value]))
  return temp.flatMap(({ time, value }) => {
    const vpd = computeVpdKpa(value, humidityAt.get(time) ?? null)
    if (vpd === null || !isValidSensorValue("vpd", vpd)) return []
    return [{ time, value: Math.round(vpd * 1000) / 1000 }]
  })
}
