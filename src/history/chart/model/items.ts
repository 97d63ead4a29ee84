import type { ChartPoint, ChartPoints, TimeWindow } from "@/history/lines"
import { latestIn, pointAtTime, type SeriesStyle } from "@/history/plot"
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
  now: number
}

/** At the cursor, else the newest that the chart shows. */
export function readItem(
  { points }: HistoryChartItem,
  { window, cursor, now }: Reading,
): ChartPoint | null {
  if (!window) return null
  return cursor === null ? latestIn(points, window) : pointAtTime(points, cursor, { window, now })
}
