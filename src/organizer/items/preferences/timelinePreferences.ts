import { isArcDays, isColumnCount, ORGANIZER_PREFERENCE_DEFAULTS } from "@/organizer/data/records"
import type { TimelineItem } from "@/organizer/items/schedule"
import { useOrganizerPreference } from "./useOrganizerPreference"

export type ColumnRemoval = { allowed: true } | { allowed: false; blockingCount: number }

type InColumn = Pick<TimelineItem, "columnIndex">

/** The last column can go while nothing stands in it. */
function columnRemoval(count: number, items: readonly InColumn[]): ColumnRemoval {
  if (!isColumnCount(count - 1)) return { allowed: false, blockingCount: 0 }
  const blockingCount = items.filter(({ columnIndex }) => columnIndex === count - 1).length
  return blockingCount > 0 ? { allowed: false, blockingCount } : { allowed: true }
}

export function useColumnCount() {
  const [count, setCount] = useOrganizerPreference("column_count")
  const change = (next: number) => {
    if (isColumnCount(next)) setCount(next)
  }
  return {
    count,
    increment: () => change(count + 1),
    canDecrement: (items: readonly InColumn[]) => columnRemoval(count, items),
    decrement(items: readonly InColumn[]) {
      const removal = columnRemoval(count, items)
      if (removal.allowed) change(count - 1)
      return removal
    },
  }
}

export function useArcDays() {
  const [arcDays, setStored] = useOrganizerPreference("arc_days")
  return {
    arcDays,
    setArcDays: (days: number) =>
      setStored(isArcDays(days) ? days : ORGANIZER_PREFERENCE_DEFAULTS.arc_days),
  }
}
