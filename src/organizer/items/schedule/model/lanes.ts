import type { TimelineItem } from "./timelineItem"

export interface TimelineLaneAssignment {
  laneIndex: number
  /** The same for every item. */
  totalLanes: number
}

export type TimelineLanes = ReadonlyMap<string, TimelineLaneAssignment>

type Placeable = Pick<TimelineItem, "id" | "start" | "durationMin" | "columnIndex">

/** Items keep their own column; those without one take the first lane that is free at their time. */
export function assignTimelineLanes(items: readonly Placeable[]): TimelineLanes {
  const lanes = new Map<string, number>()
  let highestColumn = -1
  const free: Placeable[] = []
  for (const item of items) {
    if (item.columnIndex === undefined) free.push(item)
    else {
      lanes.set(item.id, item.columnIndex)
      highestColumn = Math.max(highestColumn, item.columnIndex)
    }
  }

  const laneEnds: number[] = []
  for (const item of free.sort((a, b) => a.start.getTime() - b.start.getTime())) {
    const start = item.start.getTime()
    const found = laneEnds.findIndex((end) => end <= start)
    const lane = found < 0 ? laneEnds.length : found
    laneEnds[lane] = start + Math.max(item.durationMin, 1) * 60_000
    lanes.set(item.id, lane)
  }

  const totalLanes = Math.max(highestColumn + 1, laneEnds.length)
  return new Map([...lanes].map(([id, laneIndex]) => [id, { laneIndex, totalLanes }]))
}
