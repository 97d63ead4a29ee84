import type { ChartPoint, ChartPoints, TimeWindow } from "@/history/lines"

interface Moment {
  now: number
  window: TimeWindow
}

const HOUR_MS = 3_600_000
const ALWAYS_LIVE_MS = HOUR_MS / 4

/** A line whose newest point is as young as one can expect in so wide a window. */
export function isLive(point: ChartPoint | null, { now, window }: Moment): boolean {
  const span = window.end - window.start
  // In a wide one, each point stands for 1/720 of it.
  const expected = Math.min(span / 40, Math.max(HOUR_MS, span / 360))
  return point !== null && now - point.t <= expected + ALWAYS_LIVE_MS
}

/** A finger doesn't meet a moment more exactly. */
const FINGER_SHARE = 1 / 72

/** The nearest point to a moment at which the line had a value. */
export function pointAtTime(points: ChartPoints, time: number, moment: Moment): ChartPoint | null {
  const next = firstFrom(points, time)
  const after = present(points, next, 1)
  const before = present(points, next - 1, -1)
  const nearest = !after || (before && time - before.t <= after.t - time) ? before : after
  const isInside = before !== null && after !== null && points[next] !== null
  if (!nearest || isInside || (!after && isLive(before, moment))) return nearest
  const { start, end } = moment.window
  return Math.abs(nearest.t - time) <= (end - start) * FINGER_SHARE ? nearest : null
}

/** The newest point inside a window. */
export function latestIn(points: ChartPoints, { start, end }: TimeWindow): ChartPoint | null {
  const point = present(points, firstFrom(points, end + 1) - 1, -1)
  return point && point.t >= start ? point : null
}

/** The newest point of all lines inside a window. */
export function newestIn(
  lines: readonly { points: ChartPoints }[],
  window: TimeWindow,
): ChartPoint | null {
  return lines
    .map(({ points }) => latestIn(points, window))
    .reduce((one, other) => (other && other.t > (one?.t ?? 0) ? other : one), null)
}

/** The index of the first point at or after a moment; gaps count as the point that follows them. */
function firstFrom(points: ChartPoints, time: number): number {
  let low = 0
  let high = points.length
  while (low < high) {
    const middle = (low + high) >> 1
    let index = middle
    while (index < high && !points[index]) index += 1
    const point = points[index]
    if (index < high && point && point.t < time) low = index + 1
    else high = middle
  }
  return low
}

function present(points: ChartPoints, from: number, step: 1 | -1): ChartPoint | null {
  for (let index = from; index >= 0 && index < points.length; index += step) {
    const point = points[index]
    if (point) return point
  }
  return null
}

/** The unbroken pieces of a line in a window, with the point on either side that leads into it. */
export function runsIn(points: ChartPoints, { start, end }: TimeWindow): ChartPoint[][] {
  const runs: ChartPoint[][] = []
  let run: ChartPoint[] = []
  const first = firstFrom(points, start)
  for (let index = Math.max(0, first - 1); index < points.length; index++) {
    const point = points[index]
    if (!point) {
      run = []
      continue
    }
    if (run.length === 0) {
      if (point.t > end) break
      runs.push(run)
    }
    run.push(point)
    if (point.t > end) break
  }
  return runs.filter((found) => found.length > 1 || found[0]!.t >= start)
}

export function pointsIn(points: ChartPoints, { start, end }: TimeWindow): ChartPoint[] {
  return points.filter((point) => point !== null).filter(({ t }) => t >= start && t <= end)
}
