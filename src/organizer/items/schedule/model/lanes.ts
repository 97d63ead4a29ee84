import type { TimelineItem } from "./timelineItem"

export interface TimelineLaneAssignment {
  laneIndex: number
  /** The same for every item. */
  totalLanes: number
}

export type TimelineLanes = ReadonlyMap<string, TimelineLaneAssignment>

type Placeable = Pick<TimelineItem, "id" | "start" | "durationMin" | "columnIndex">

/** What begins sooner after another in the same lane hides its title, and often all of it. */
const APART_MS = 15 * 60_000

const byStart = (a: Placeable, b: Placeable) =>
  a.start.getTime() - b.start.getTime() || (a.id < b.id ? -1 : 1)

/**
 * Items are shown in their own column, and in another only while they would hide each other there.
 * Those without one take the first lane that is free at their time.
 */
export function assignTimelineLanes(items: readonly Placeable[]): TimelineLanes {
  const lanes = new Map<string, number>()
  /** What begins in each lane, by the quarter of an hour. */
  const starts: Map<number, number>[] = []
  const isTaken = (lane: number, start: number) => {
    const quarter = Math.floor(start / APART_MS)
    return [quarter - 1, quarter, quarter + 1].some(
      (near) => Math.abs((starts[lane]?.get(near) ?? Number.NaN) - start) < APART_MS,
    )
  }
  const place = (item: Placeable, lane: number) => {
    const start = item.start.getTime()
    lanes.set(item.id, lane)
    starts[lane] ??= new Map()
    starts[lane].set(Math.floor(start / APART_MS), start)
  }

  const free: Placeable[] = []
  const hidden: Placeable[] = []
  for (const item of items.toSorted(byStart)) {
    if (item.columnIndex === undefined) free.push(item)
    else if (isTaken(item.columnIndex, item.start.getTime())) hidden.push(item)
    else place(item, item.columnIndex)
  }
  for (const item of hidden) {
    let lane = 0
    while (isTaken(lane, item.start.getTime())) lane += 1
    place(item, lane)
  }

  const laneEnds: number[] = []
  for (const item of free) {
    const start = item.start.getTime()
    const found = laneEnds.findIndex((end) => end <= start)
    const lane = found < 0 ? laneEnds.length : found
    laneEnds[lane] = start + Math.max(item.durationMin, 1) * 60_000
    lanes.set(item.id, lane)
  }

  let totalLanes = 0
  for (const lane of lanes.values()) totalLanes = Math.max(totalLanes, lane + 1)
  return new Map([...lanes].map(([id, laneIndex]) => [id, { laneIndex, totalLanes }]))
}
