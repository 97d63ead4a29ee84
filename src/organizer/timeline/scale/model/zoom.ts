import { addHours, addMonths, max, min, startOfMonth } from "date-fns"

/** The finest first. */
export const TIMELINE_ZOOMS = ["minute", "hour", "day", "week", "month", "year"] as const

export type TimelineZoom = (typeof TIMELINE_ZOOMS)[number]

export const DAY_MIN = 1440

export const PX_PER_MIN_BY_ZOOM: Record<TimelineZoom, number> = {
  minute: 60,
  hour: 4,
  day: 1,
  week: 0.16,
  month: 0.04,
  year: 0.005,
}

/** How long an item without a duration looks. */
export const DEFAULT_CLIP_MINUTES_BY_ZOOM: Record<TimelineZoom, number> = {
  minute: 5,
  hour: 60,
  day: 30,
  week: 240,
  month: DAY_MIN,
  year: 7 * DAY_MIN,
}

const SNAP_MIN: Record<TimelineZoom, number> = {
  minute: 1,
  hour: 1,
  day: 5,
  week: 15,
  month: 60,
  year: DAY_MIN,
}

export const GRID_STEP_MIN: Partial<Record<TimelineZoom, number>> = { minute: 5, hour: 15, day: 60 }

const MOST_ARC_DAYS: Partial<Record<TimelineZoom, number>> = { hour: 7, day: 30 }

export const snapMinutesForZoom = (zoom: TimelineZoom) => SNAP_MIN[zoom]

export interface TimeRange {
  rangeStart: Date
  rangeEnd: Date
}

/** Days of 24 hours around the anchor, whatever the clocks do, and as far as the month of a picked day. */
export function visibleRangeForZoom(
  anchor: Date,
  zoom: TimelineZoom,
  arcDays: number,
  pickedDay?: Date,
): TimeRange {
  if (zoom === "minute") return { rangeStart: anchor, rangeEnd: addHours(anchor, 24) }
  const days = Math.min(arcDays, MOST_ARC_DAYS[zoom] ?? arcDays)
  const rangeStart = addHours(anchor, -24 * days)
  const rangeEnd = addHours(anchor, 24 * days)
  if (!pickedDay || (pickedDay >= rangeStart && pickedDay < rangeEnd)) {
    return { rangeStart, rangeEnd }
  }
  const month = startOfMonth(pickedDay)
  return { rangeStart: min([rangeStart, month]), rangeEnd: max([rangeEnd, addMonths(month, 1)]) }
}

export const minutesBetween = (from: Date, to: Date) => (to.getTime() - from.getTime()) / 60_000

/** The nearest multiple, halves upward. */
export const snap = (value: number, step: number) => Math.floor(value / step + 0.5) * step
