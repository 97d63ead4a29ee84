import type { ChartPoints, TimeWindow } from "@/history/lines"
import type { SensorFamily } from "@/history/sensors"
import { runsIn } from "./points"

export interface Scale {
  lo: number
  hi: number
  ticks: readonly number[]
}

export type FamilyScales = ReadonlyMap<SensorFamily, Scale>

/** The least span that an axis stands for, so that noise stays small. */
const FAMILY_MIN_SPAN: Record<SensorFamily, number> = {
  temp: 2,
  hum: 6,
  co2: 100,
  vpd: 0.2,
  pct: 10,
}
const PADDING = 0.08

export function niceTicks(low: number, high: number, count = 4): Scale {
  const rawStep = (high === low ? Math.abs(high) || 1 : high - low) / count
  const magnitude = 10 ** Math.floor(Math.log10(rawStep))
  const ratio = rawStep / magnitude
  const step = magnitude * (ratio < 1.5 ? 1 : ratio < 3 ? 2 : ratio < 7 ? 5 : 10)
  const lo = Math.floor(low / step) * step
  const hi = Math.max(Math.ceil(high / step) * step, lo + step)
  const ticks: number[] = []
  for (let index = 0; lo + index * step <= hi + step / 2; index++) {
    ticks.push(Number((lo + index * step).toFixed(6)))
  }
  return { lo, hi, ticks }
}

interface ScaledLine {
  family: SensorFamily
  points: ChartPoints
}

export function computeFamilyScales(
  lines: readonly ScaledLine[],
  { start, end }: TimeWindow,
  intervals: number,
): FamilyScales {
  const spans = new Map<SensorFamily, { low: number; high: number }>()
  for (const { family, points } of lines) {
    for (const point of points) {
      if (!point || point.t < start || point.t > end) continue
      const span = spans.get(family)
      if (!span) spans.set(family, { low: point.lo, high: point.hi })
      else {
        if (point.lo < span.low) span.low = point.lo
        if (point.hi > span.high) span.high = point.hi
      }
    }
  }
  return new Map(
    [...spans].map(([family, { low, high }]) => {
      const middle = (low + high) / 2
      const half = Math.max(high - low, FAMILY_MIN_SPAN[family]) * (0.5 + PADDING)
      return [family, niceTicks(middle - half, middle + half, intervals)]
    }),
  )
}

/**
 * The same, where coarse lines may also cross the window between two of their points: a view that
 * has just become narrow still shows its lines.
 */
export function scalesForView(
  lines: readonly ScaledLine[],
  window: TimeWindow,
  intervals: number,
): FamilyScales {
  const scales = computeFamilyScales(lines, window, intervals)
  const crossing = lines.flatMap(({ family, points }) => {
    if (scales.has(family)) return []
    const [from, to] = runsIn(points, window)[0] ?? []
    if (!from || !to) return []
    const at = (t: number) => {
      const v = from.v + ((t - from.t) / (to.t - from.t)) * (to.v - from.v)
      return { t, v, lo: v, hi: v }
    }
    return [{ family, points: [at(window.start), at(window.end)] }]
  })
  if (crossing.length === 0) return scales
  return new Map([...scales, ...computeFamilyScales(crossing, window, intervals)])
}
