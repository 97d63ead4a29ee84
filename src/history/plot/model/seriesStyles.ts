import { getHistorySensor, type HistorySeriesRef } from "@/history/sensors"
import { rotateHue } from "./colors"

export interface SeriesStyle {
  color: string
  /** Lengths of dash and gap; empty for a solid line. */
  dash: readonly number[]
}

/** The same sensor on another device has a related colour and a pattern of its own. */
const VARIANTS = [
  { turn: 0, dash: [] },
  { turn: -34, dash: [7, 5] },
  { turn: 30, dash: [1.5, 4.5] },
] as const

export function assignSeriesStyles(
  series: readonly HistorySeriesRef[],
  dark: boolean,
): SeriesStyle[] {
  return series.map(({ sensor }, index) => {
    const earlier = series.slice(0, index).filter((other) => other.sensor === sensor).length
    const { turn, dash } = VARIANTS[earlier % VARIANTS.length]!
    const color = getHistorySensor(sensor).colors[dark ? 1 : 0]
    return { color: turn === 0 ? color : rotateHue(color, turn), dash }
  })
}
