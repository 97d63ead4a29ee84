import type { TimelineItem } from "@/organizer/timelineItems"

/** Less than that of a clip says nothing and can't be touched. */
const SEEN_PX = 14

interface ClipPlaces {
  laneOf: (item: TimelineItem) => number
  topOf: (item: TimelineItem) => number
  /** Drawn in any case. */
  isKept: (item: TimelineItem) => boolean
}

/** Leaves out clips that others hide but for a strip: from far away, a year would be all strips. */
export function withoutCovered(
  items: readonly TimelineItem[],
  { laneOf, topOf, isKept }: ClipPlaces,
): TimelineItem[] {
  const uppermost = new Map<string, TimelineItem>()
  for (const item of items) {
    uppermost.set(`${laneOf(item)} ${Math.floor(topOf(item) / SEEN_PX)}`, item)
  }
  const seen = new Set(uppermost.values())
  return items.filter((item) => seen.has(item) || isKept(item))
}
