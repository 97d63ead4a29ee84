import { assignSeriesStyles } from "@/history/plot"
import type { HistorySeriesRef } from "@/history/sensors"
import { HistoryChartCard } from "./HistoryChartCard"
import type { HistoryChartItem } from "./model/items"

const HOUR = 3_600_000
const END = Date.parse("2026-03-02T12:00:00Z")
const DAY = { start: END - 24 * HOUR, end: END }

const SERIES: HistorySeriesRef[] = [
  { device: "tent", sensor: "temp" },
  { device: "shelf", sensor: "temp" },
  { device: "tent", sensor: "humidity" },
]
const STYLES = assignSeriesStyles(SERIES, false)

function wave(middle: number, height: number) {
  return Array.from({ length: 288 }, (_, index) => {
    // Two silent hours in the night.
    if (index > 150 && index < 174) return null
    const v = middle + height * Math.sin(index / 46) + Math.sin(index / 5) * (height / 9)
    return { t: DAY.start + index * 300_000, v, lo: v, hi: v }
  })
}

const items = (isKnown: boolean): HistoryChartItem[] =>
  SERIES.map((ref, index) => ({
    ref,
    points: isKnown ? wave([24, 21, 58][index]!, [2, 1.5, 8][index]!) : [],
    style: STYLES[index]!,
    name: ref.sensor === "temp" ? "Temp" : "Humidity",
    device: ref.device === "tent" ? "Flower tent with a long name" : "Shelf",
  }))

const ignore = () => undefined
const shared = {
  window: DAY,
  bounds: DAY,
  rangeLabel: "24H",
  zoomed: false,
  cursor: null,
  onCursor: ignore,
  onView: ignore,
  onRetry: ignore,
  locale: "en",
  dark: false,
  height: 262,
}

export const previews = {
  Lines: <HistoryChartCard {...shared} items={items(true)} status="ready" />,
  "One line": <HistoryChartCard {...shared} items={items(true).slice(0, 1)} status="ready" />,
  Cursor: (
    <HistoryChartCard {...shared} items={items(true)} status="ready" cursor={END - 5 * HOUR} />
  ),
  "A part, whose finer data couldn't be read": (
    <HistoryChartCard
      {...shared}
      items={items(true)}
      status="error"
      zoomed
      window={{ start: END - 9 * HOUR, end: END - 2 * HOUR }}
    />
  ),
  Empty: <HistoryChartCard {...shared} items={[]} status="idle" />,
  Loading: <HistoryChartCard {...shared} items={items(false)} status="loading" />,
  Failed: <HistoryChartCard {...shared} items={items(false)} status="error" />,
  "No readings": <HistoryChartCard {...shared} items={items(false)} status="ready" />,
}
