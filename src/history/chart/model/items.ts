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

interface Reading {
  window: TimeWindow | null
  cursor: number | null
}

/** At the cursor, else the newest that the chart shows. */
export function readItem(
  { points }: HistoryChartItem,
  { window, cursor }: Reading,
): ChartPoint | null {
  if (cursor !== null) return pointAtTime(points, cursor)
  return window && latestIn(points, window)
}
