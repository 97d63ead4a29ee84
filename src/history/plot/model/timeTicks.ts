import { differenceInCalendarDays, eachDayOfInterval, startOfDay } from "date-fns"
import type { TimeWindow } from "@/history/lines"
import { writtenDate } from "@/i18n"

const MINUTE = 60_000
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR
const STEPS = [
  30 * MINUTE,
  HOUR,
  2 * HOUR,
  3 * HOUR,
  6 * HOUR,
  12 * HOUR,
  DAY,
  2 * DAY,
  7 * DAY,
  14 * DAY,
  30 * DAY,
]
const LEAST_SPACING_PX = 62

export interface TimeTick {
  t: number
  step: number
}

export function buildTimeTicks({ start, end }: TimeWindow, plotWidth: number): TimeTick[] {
  const most = Math.max(1, plotWidth / LEAST_SPACING_PX)
  const step = STEPS.find((candidate) => (end - start) / candidate <= most) ?? 30 * DAY
  const times = step < DAY ? hoursIn(start, end, step) : daysIn(start, end, step)
  return times.filter((t) => t >= start).map((t) => ({ t, step }))
}

/** Looks at the clock for every hour: adding six of them misses when the clock changes. */
function hoursIn(start: number, end: number, step: number): number[] {
  const first = new Date(start)
  first.setMinutes(step < HOUR && first.getMinutes() >= 30 ? 30 : 0, 0, 0)
  const times: number[] = []
  for (let t = first.getTime(); t <= end; t += Math.min(step, HOUR)) {
    if (step < HOUR || new Date(t).getHours() % (step / HOUR) === 0) times.push(t)
  }
  return times
}

/** Counts days from a fixed one, so that ticks stay on their days while the window moves. */
function daysIn(start: number, end: number, step: number): number[] {
  const origin = new Date(2000, 0, 1)
  return eachDayOfInterval({ start, end })
    .filter((day) => differenceInCalendarDays(day, origin) % (step / DAY) === 0)
    .map(Number)
}

/** That of a shortened word: in "27.12", as Bulgarian has it, a full stop parts the day from its month. */
const FULL_STOP = /\.(?!\d)/

export const CLOCK = { hour: "2-digit", minute: "2-digit" } as const

export function formatTimeTick({ t, step }: TimeTick, locale: string): string {
  if (step < DAY && startOfDay(t).getTime() !== t) return writtenDate(t, CLOCK, locale)
  if (step < 7 * DAY) {
    const weekday = writtenDate(t, { weekday: "short" }, locale).replace(".", "")
    return `${weekday} ${new Date(t).getDate()}`
  }
  return writtenDate(t, { day: "numeric", month: "short" }, locale).replace(FULL_STOP, "")
}

export const showsOnlyTime = ({ start, end }: TimeWindow) => end - start <= 36 * HOUR

export function formatCursorTime(time: number, window: TimeWindow, locale: string): string {
  const date = showsOnlyTime(window) ? {} : ({ day: "numeric", month: "short" } as const)
  return writtenDate(time, { ...date, ...CLOCK }, locale).replace(FULL_STOP, "")
}
