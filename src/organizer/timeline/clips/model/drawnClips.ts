import type { TimelineItem } from "@/organizer/items/schedule"

/** Less than that of a clip says nothing and can't be touched. */
const SEEN_PX = 14
/** Up to so many are drawn all: also a hidden one can be reached with the keyboard. */
const FEW = 100

interface ClipPlaces {
  laneOf: (item: TimelineItem) => number
  topOf: (item: TimelineItem) => number
  /** Drawn in any case, and whole. */
  isKept: (item: TimelineItem) => boolean
}

export interface DrawnClip {
  item: TimelineItem
  /** Another clip begins right below its title and hides the rest. */
  isTitleOnly: boolean
}

/** Leaves out of many what others hide but for a strip: from far away, a year would be all strips. */
export function drawnClips(
  items: readonly TimelineItem[],
  { laneOf, topOf, isKept }: ClipPlaces,
): DrawnClip[] {
  const places = items.map((item) => ({
    lane: laneOf(item),
    strip: Math.floor(topOf(item) / SEEN_PX),
  }))
  const uppermost = new Map(places.map(({ lane, strip }, index) => [`${lane} ${strip}`, index]))
  return items.flatMap((item, index) => {
    if (isKept(item)) return { item, isTitleOnly: false }
    const { lane, strip } = places[index]!
    const isSeen = uppermost.get(`${lane} ${strip}`) === index
    if (!isSeen && items.length > FEW) return []
    return { item, isTitleOnly: (uppermost.get(`${lane} ${strip + 1}`) ?? -1) > index }
  })
}
