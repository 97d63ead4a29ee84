import { addDays, format, isSameDay, isSameMonth, min, startOfMonth, startOfWeek } from "date-fns"
import {
  TIMELINE_ITEM_STATES,
  type TimelineItem,
  type TimelineItemState,
} from "@/organizer/items/schedule"

const GRID_DAYS = 42

export const dayKey = (date: Date) => format(date, "yyyy-MM-dd")

/** Six weeks from the Monday on or before the first of the month. */
export function monthGridDays(cursor: Date): Date[] {
  const first = startOfWeek(startOfMonth(cursor), { weekStartsOn: 1 })
  return Array.from({ length: GRID_DAYS }, (_, index) => addDays(first, index))
}

type Dated = Pick<TimelineItem, "start" | "state">

/** The states that occur on each local day, what is overdue first. */
export function dayStatuses(items: readonly Dated[]): ReadonlyMap<string, TimelineItemState[]> {
  const days = new Map<string, Set<TimelineItemState>>()
  for (const { start, state } of items) {
    const key = dayKey(start)
    days.set(key, (days.get(key) ?? new Set()).add(state))
  }
  return new Map(
    [...days].map(([key, states]) => [
      key,
      TIMELINE_ITEM_STATES.filter((state) => states.has(state)),
    ]),
  )
}

/** When the day's first item starts, or its midnight where there is none. */
export function openingOf(items: readonly Pick<Dated, "start">[], day: Date): Date {
  const starts = items.map(({ start }) => start).filter((start) => isSameDay(start, day))
  return starts.length > 0 ? min(starts) : day
}

export const countInMonth = (items: readonly Dated[], cursor: Date) =>
  items.filter(({ start }) => isSameMonth(start, cursor)).length
