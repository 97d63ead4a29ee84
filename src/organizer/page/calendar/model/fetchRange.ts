import { endOfDay, endOfMonth, endOfWeek, startOfDay, startOfMonth, startOfWeek } from "date-fns"

const DAY_MS = 86_400_000

interface FetchRangeInput {
  now: Date
  arcDays: number
  currentDate: Date
  viewMode: "month" | "week"
}

/** Whole local days that hold both the arc around now and the month or week that is looked at. */
export function computeFetchRange({ now, arcDays, currentDate, viewMode }: FetchRangeInput) {
  const arcMs = arcDays * DAY_MS
  const monday = { weekStartsOn: 1 } as const
  const [first, last] =
    viewMode === "month"
      ? [startOfMonth(currentDate), endOfMonth(currentDate)]
      : [startOfWeek(currentDate, monday), endOfWeek(currentDate, monday)]
  return {
    start_date: startOfDay(Math.min(now.getTime() - arcMs, first.getTime())).toISOString(),
    end_date: endOfDay(Math.max(now.getTime() + arcMs, last.getTime())).toISOString(),
  }
}
