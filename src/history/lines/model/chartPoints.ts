import {
  type HistoryPoint,
  HistorySensorCatalog,
  type HistorySensorId,
  type HistorySeriesRef,
  pointsOfSensor,
  sensorSeriesFromStats,
} from "@/history/sensors"
import type { TelemetryStats } from "@/live/stats"

export interface ChartPoint {
  t: number
  v: number
  lo: number
  hi: number
}

/** In order of time; an empty entry interrupts the line. */
export type ChartPoints = readonly (ChartPoint | null)[]

export interface TimeWindow {
  start: number
  end: number
}

/** Missing buckets in a row that a line still bridges. */
const BRIDGED_STEPS = 2.5

export function insertGapBreaks(
  points: readonly HistoryPoint[],
  minIntervalMs: number,
): (ChartPoint | null)[] {
  const limit = Math.max(minIntervalMs, typicalStep(points)) * BRIDGED_STEPS
  const broken: (ChartPoint | null)[] = []
  points.forEach(({ t, v }, index) => {
    const previous = points[index - 1]
    if (previous && limit > 0 && t - previous.t > limit) broken.push(null)
    broken.push({ t, v, lo: v, hi: v })
  })
  return broken
}

function typicalStep(points: readonly HistoryPoint[]): number {
  if (points.length < 3) return 0
  const steps = points.slice(1).map(({ t }, index) => t - points[index]!.t)
  steps.sort((one, other) => one - other)
  return steps[Math.floor((steps.length - 1) / 2)]!
}

export function buildSeriesPoints(
  stats: TelemetryStats,
  refs: readonly HistorySeriesRef[],
): (ChartPoint | null)[][] {
  const series = sensorSeriesFromStats(stats)
  return refs.map(({ device, sensor }) =>
    insertGapBreaks(pointsOfSensor(series.get(device), sensor), stats.bucket_size * 1000),
  )
}

export type LatestValues = ReadonlyMap<HistorySensorId, number>

export function latestValuesByDevice(stats: TelemetryStats): Map<string, LatestValues> {
  return new Map(
    [...sensorSeriesFromStats(stats)].map(([device, points]) => [
      device,
      new Map(
        HistorySensorCatalog.flatMap(({ id }) => {
          const newest = pointsOfSensor(points, id).at(-1)
          return newest ? [[id, newest.v] as const] : []
        }),
      ),
    ]),
  )
}

/** The whole range as it is known, with the finer points where a part of it has been looked at. */
export function withDetail(
  whole: ChartPoints,
  detail: ChartPoints,
  { start, end }: TimeWindow,
): ChartPoints {
  const firstAfter = (time: number) => {
    const index = whole.findIndex((point) => point !== null && point.t > time)
    return index < 0 ? whole.length : index
  }
  const before = whole.slice(0, firstAfter(start - 1))
  const after = firstAfter(end)
  // What stands before a point is the gap that leads to it.
  const found = detail.length > 0 ? detail : [null]
  return [...before, ...found, ...whole.slice(whole[after - 1] === null ? after - 1 : after)]
}
