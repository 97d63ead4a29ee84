import { addDays, addHours, addMinutes, addMonths, addYears, startOfDay } from "date-fns"
import { GRID_STEP_MIN, type TimelineZoom, type TimeRange } from "./zoom"

export interface GutterTicks {
  major: Date[]
  minor: Date[]
}

type Step = (from: Date, count: number) => Date

const SCALES: Record<Exclude<TimelineZoom, "minute">, { major: Step; minor: Step }> = {
  hour: { major: addDays, minor: addHours },
  day: { major: addDays, minor: addHours },
  week: { major: (from, count) => addDays(from, 7 * count), minor: addDays },
  month: { major: addMonths, minor: (from, count) => addDays(from, 7 * count) },
  year: { major: addYears, minor: addMonths },
}

const MINUTE_MS = 60_000
const LABELLED_MINUTES = 5

/** The instants that the time column names. */
export function buildGutterTicks(zoom: TimelineZoom, range: TimeRange): GutterTicks {
  const { rangeStart, rangeEnd } = range
  if (rangeEnd <= rangeStart) return { major: [], minor: [] }
  if (zoom === "minute") return minuteTicks(range)
  const { major: next, minor: between } = SCALES[zoom]
  const first = startOfDay(rangeStart)
  const ticks: GutterTicks = { major: [], minor: [] }
  for (let index = 0; next(first, index) <= rangeEnd; index++) {
    const major = next(first, index)
    const end = next(first, index + 1)
    ticks.major.push(major)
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

export function gridLines(zoom: TimelineZoom, { rangeStart, rangeEnd }: TimeRange): Date[] {
  const lines: Date[] = []
  for (let at = rangeStart; at <= rangeEnd; at = addMinutes(at, GRID_STEP_MIN[zoom])) lines.push(at)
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
