import {
  addDays,
  addHours,
  addMinutes,
  addMonths,
  addWeeks,
  addYears,
  max,
  startOfDay,
  startOfMonth,
  startOfWeek,
  startOfYear,
} from "date-fns"
import { GRID_STEP_MIN, type TimelineZoom, type TimeRange } from "./zoom"

export interface GutterTicks {
  major: Date[]
  minor: Date[]
}

type Step = (from: Date, count: number) => Date

interface Scale {
  /** Where the stretch that holds this time begins. */
  begin: (at: Date) => Date
  major: Step
  minor: Step
}

const startOfMonday = (at: Date) => startOfWeek(at, { weekStartsOn: 1 })

const SCALES: Record<Exclude<TimelineZoom, "minute">, Scale> = {
  hour: { begin: startOfDay, major: addDays, minor: addHours },
  day: { begin: startOfDay, major: addDays, minor: addHours },
  week: { begin: startOfMonday, major: addWeeks, minor: addDays },
  month: { begin: startOfMonth, major: addMonths, minor: addWeeks },
  year: { begin: startOfYear, major: addYears, minor: addMonths },
}

const MINUTE_MS = 60_000
const LABELLED_MINUTES = 5

/** The instants that the time column names. */
export function buildGutterTicks(zoom: TimelineZoom, range: TimeRange): GutterTicks {
  const { rangeStart, rangeEnd } = range
  if (rangeEnd <= rangeStart) return { major: [], minor: [] }
  if (zoom === "minute") return minuteTicks(range)
  const { begin, major: next, minor: between } = SCALES[zoom]
  const first = begin(rangeStart)
  const ticks: GutterTicks = { major: [], minor: [] }
  for (let index = 0; next(first, index) <= rangeEnd; index++) {
    const major = next(first, index)
    const end = next(first, index + 1)
    ticks.major.push(max([major, rangeStart]))
    // Only an hour's scale has room for the day's name and its first hour.
    for (let step = zoom === "hour" ? 0 : 1; between(major, step) < end; step++) {
      const minor = between(major, step)
      if (minor > rangeStart && minor < rangeEnd) ticks.minor.push(minor)
    }
  }
  return ticks
}

function minuteTicks({ rangeStart, rangeEnd }: TimeRange): GutterTicks {
  const ticks: GutterTicks = { major: [], minor: [] }
  const first = Math.ceil(rangeStart.getTime() / MINUTE_MS) * MINUTE_MS
  for (let at = first; at <= rangeEnd.getTime(); at += MINUTE_MS) {
    const minute = new Date(at)
    const isLabelled = minute.getMinutes() % LABELLED_MINUTES === 0
    ticks[isLabelled ? "major" : "minor"].push(minute)
  }
  return ticks
}

/** Between hours there is room for finer lines; months and years differ in length, so their lines follow the names. */
export function gridLines(zoom: TimelineZoom, range: TimeRange): Date[] {
  const step = GRID_STEP_MIN[zoom]
  if (!step) {
    const { major, minor } = buildGutterTicks(zoom, range)
    return [...major, ...minor]
  }
  const lines: Date[] = []
  for (let at = range.rangeStart; at <= range.rangeEnd; at = addMinutes(at, step)) lines.push(at)
  return lines
}

/** Every midnight, where days are what one looks at. */
export function dayDividers(zoom: TimelineZoom, { rangeStart, rangeEnd }: TimeRange): Date[] {
  if (zoom !== "hour" && zoom !== "day") return []
  const dividers: Date[] = []
  const first = startOfDay(rangeStart)
  for (let day = 1; addDays(first, day) <= rangeEnd; day++) dividers.push(addDays(first, day))
  return dividers
}
