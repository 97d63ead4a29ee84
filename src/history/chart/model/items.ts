import type { ChartPoint, ChartPoints, TimeWindow } from "@/history/lines"
import { isLive, latestIn, pointAtTime, type SeriesStyle } from "@/history/plot"
import type { HistorySeriesRef } from "@/history/sensors"

/** One line of the chart, with what people call it. */
export interface HistoryChartItem {
  ref: HistorySeriesRef
  points: ChartPoints
  style: SeriesStyle
  name: string
  /** Only where the lines are of several devices. */
  device: string | null
}

export interface Reading {
  window: TimeWindow | null
  cursor: number | null
  /** Of all lines. */
  newest: ChartPoint | null
  now: number
}

/** At the cursor, else the newest: of a controller silent by then, no value is present. */
export function readItem(
  { points }: HistoryChartItem,
  { window, cursor, newest, now }: Reading,
): ChartPoint | null {
  if (!window || !newest) return null
  if (cursor !== null) return pointAtTime(points, cursor, { window, now })
  const latest = latestIn(points, window)
  return isLive(latest, { window, now: newest.t }) ? latest : null
}
