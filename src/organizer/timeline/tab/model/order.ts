import { TIMELINE_ITEM_STATES, type TimelineItem } from "@/organizer/items/schedule"

export const SORT_MODES = ["date", "status", "type"] as const
export type TimelineSortMode = (typeof SORT_MODES)[number]

const KIND_RANKS = { task: 0, event: 1 }

export function sortTimelineItems(
  items: readonly TimelineItem[],
  mode: TimelineSortMode,
): TimelineItem[] {
  const rank = ({ state, kind }: TimelineItem) =>
    mode === "status" ? TIMELINE_ITEM_STATES.indexOf(state) : mode === "type" ? KIND_RANKS[kind] : 0
  return items.toSorted((a, b) => rank(a) - rank(b) || a.start.getTime() - b.start.getTime())
}

const MOST_RESULTS = 8

export function searchTimelineItems(items: readonly TimelineItem[], text: string): TimelineItem[] {
  const query = text.trim().toLowerCase()
  if (!query) return []
  return items
    .filter(({ title, description = "" }) =>
      `${title} ${description}`.toLowerCase().includes(query),
    )
    .slice(0, MOST_RESULTS)
}
