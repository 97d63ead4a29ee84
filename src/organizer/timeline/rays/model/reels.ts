import {
  TIMELINE_ITEM_STATES,
  type TimelineItem,
  type TimelineLanes,
} from "@/organizer/items/schedule"

/** What one lane calls attention to. */
export interface ReelState {
  reelIndex: number
  /** Another id starts the ray anew. */
  target: Pick<TimelineItem, "id" | "start" | "durationMin" | "state"> | null
}

const DAY_MS = 86_400_000

type Ranked = Pick<TimelineItem, "state" | "start">

/** What is overdue first, then what is pending, and of these what is nearer to now. */
export function compareReelTargets(a: Ranked, b: Ranked, nowMs: number): number {
  const away = ({ start }: Ranked) => Math.abs(start.getTime() - nowMs)
  const rank = ({ state }: Ranked) => TIMELINE_ITEM_STATES.indexOf(state)
  return rank(a) - rank(b) || away(a) - away(b)
}

interface ReelSource {
  items: readonly TimelineItem[]
  lanes: TimelineLanes
  arcDays: number
  nowMs: number
}

export function reelTargetsForLane(
  { items, lanes, arcDays, nowMs }: ReelSource,
  laneIndex: number,
): TimelineItem[] {
  return items
    .filter(
      ({ id, start }) =>
        lanes.get(id)?.laneIndex === laneIndex &&
        Math.abs(start.getTime() - nowMs) <= arcDays * DAY_MS,
    )
    .sort((a, b) => compareReelTargets(a, b, nowMs))
}
