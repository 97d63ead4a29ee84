import type { TrendPoint } from "@/live/stats"
import { filterPointsToWindow, summarizePoints, type TrendWindow } from "./trends"

export const SPARKLINE_BOX = { width: 120, height: 36 }
const PADDING = 3
const GAP_FACTOR = 3

export interface SparklinePaths {
  line: string
  area: string
}

/** What a sparkline shows, and the values that it runs through; null where nothing is known. */
export function sparklineOf(
  points: readonly TrendPoint[] | undefined,
  window: TrendWindow | null,
  minSpan: number,
) {
  const shown = points && window ? filterPointsToWindow(points, window) : []
  const summary = summarizePoints(shown)
  return {
    paths: window && summary && buildSparklinePaths(shown, summary, window, minSpan),
    summary,
  }
}

function buildSparklinePaths(
  shown: readonly TrendPoint[],
  { min, max }: { min: number; max: number },
  window: TrendWindow,
  minSpan: number,
): SparklinePaths {
  const span = Math.max(max - min, minSpan)
  const middle = (min + max) / 2
  const duration = window.endSec - window.startSec || 1
  const { width, height } = SPARKLINE_BOX
  const x = (time: number) => (((time - window.startSec) / duration) * width).toFixed(1)
  const y = (value: number) =>
    (height / 2 - ((value - middle) / span) * (height - 2 * PADDING)).toFixed(1)

  const paths: SparklinePaths = { line: "", area: "" }
  for (const run of splitAtGaps(shown)) {
    const joined = run.map(({ time, value }) => `${x(time)} ${y(value)}`).join("L")
    if (run.length === 1) {
      paths.line += `M${joined}L${joined}`
      continue
    }
    paths.line += `M${joined}`
    const first = x(run[0]!.time)
    const last = x(run.at(-1)!.time)
    paths.area += `M${first} ${height}L${joined}L${last} ${height}Z`
  }
  return paths
}

function splitAtGaps(points: readonly TrendPoint[]): TrendPoint[][] {
  const gaps = points.slice(1).map(({ time }, index) => time - points[index]!.time)
  const limit = median(gaps) * GAP_FACTOR
  const runs: TrendPoint[][] = [[points[0]!]]
  points.slice(1).forEach((point, index) => {
    if (gaps[index]! > limit) runs.push([point])
    else runs.at(-1)!.push(point)
  })
  return runs
}

function median(numbers: readonly number[]): number {
  const sorted = [...numbers].sort((a, b) => a - b)
  const half = Math.floor(sorted.length / 2)
  return sorted.length % 2 === 1 ? sorted[half]! : (sorted[half - 1]! + sorted[half]!) / 2
}
