import { readTimestamp } from "@/live/stats"
import type { DeviceClockReport } from "@/live/telemetry"

export interface ClockDocument {
  policy?: { auto?: boolean; tz?: number }
  reported?: DeviceClockReport | null
  last_requested_at?: string | null
}

const LAST_SECOND = 2_147_483_647
const YEAR_2000 = 946_684_800
const FRESH_SECONDS = 90

const isWholeBetween = (value: number, min: number, max: number) =>
  Number.isInteger(value) && value >= min && value <= max

/** Epoch seconds of a date and time on the controller's own clock, or nothing. */
export function deviceLocalToEpochSeconds(
  date: string,
  hour: number,
  minute: number,
  offsetMinutes: number,
): number | null {
  const [, year, month, day] = /^(20\d\d)-(\d\d)-(\d\d)$/.exec(date) ?? []
  if (!year || !month || !day) return null
  if (!isWholeBetween(hour, 0, 23) || !isWholeBetween(minute, 0, 59)) return null
  if (!isWholeBetween(offsetMinutes, -720, 840)) return null
  const wall = new Date(Date.UTC(Number(year), Number(month) - 1, Number(day), hour, minute))
  // A day that doesn't exist rolls over into the next month.
  if (!wall.toISOString().startsWith(date)) return null
  const wallSeconds = wall.getTime() / 1000
  const seconds = wallSeconds - offsetMinutes * 60
  const isInRange =
    wallSeconds >= YEAR_2000 && wallSeconds <= LAST_SECOND && seconds > 0 && seconds <= LAST_SECOND
  return isInRange ? seconds : null
}

export function offsetChoices(current: number): number[] {
  const choices = Array.from({ length: 105 }, (_, index) => -720 + index * 15)
  return choices.includes(current) ? choices : [...choices, current].sort((a, b) => a - b)
}

export function offsetLabel(minutes: number): string {
  const size = Math.abs(minutes)
  const parts = [Math.floor(size / 60), size % 60].map((part) => String(part).padStart(2, "0"))
  return `UTC${minutes < 0 ? "−" : "+"}${parts.join(":")}`
}

/** The newer of what the controller just sent and what the service has stored. */
export function newestReport(
  live: DeviceClockReport | undefined | null,
  stored: DeviceClockReport | undefined | null,
  deviceId: string,
): DeviceClockReport | undefined {
  if (live?.device_id !== deviceId) return stored ?? undefined
  if (!stored) return live
  const liveAt = readTimestamp(live.reported_at)
  if (liveAt === null) return stored
  return liveAt >= (readTimestamp(stored.reported_at) ?? 0) ? live : stored
}

/** Seconds since the report while it counts as current. */
export function freshAge(report: DeviceClockReport | undefined, now: number): number | undefined {
  const reportedAt = readTimestamp(report?.reported_at)
  if (!report?.time || reportedAt === null) return undefined
  const age = Math.max(0, Math.floor((now - reportedAt) / 1000))
  return age <= FRESH_SECONDS ? age : undefined
}

export function readDayCounter(text: string | undefined): number | undefined {
  return text && /^\d{1,3}$/.test(text.trim()) && Number(text) <= 255 ? Number(text) : undefined
}
