import { differenceInCalendarDays } from "date-fns"

/** How an event's day is told: in words while it is near, else by its date. */
export type EventDay =
  { kind: "today" | "tomorrow" | "yesterday" | "date" } | { kind: "in-days"; count: number }

export function eventDayOf(date: Date, now: Date): EventDay {
  const days = differenceInCalendarDays(date, now)
  if (days === 0) return { kind: "today" }
  if (days === 1) return { kind: "tomorrow" }
  if (days === -1) return { kind: "yesterday" }
  return days >= 2 && days <= 14 ? { kind: "in-days", count: days } : { kind: "date" }
}
