import { isObject } from "./readValue"

export interface DeviceClockReport {
  date: string | null
  time: string | null
  reported_at: string | null
  device_id?: string
  day_counter?: number | null
}

const COMPACT_KEYS = {
  hour: "h",
  minute: "m",
  second: "sec",
  year: "y",
  month: "mo",
  day: "d",
  dayCounter: "dc",
}

const LONG_KEYS = {
  hour: "device_clock_h",
  minute: "device_clock_m",
  second: "device_clock_sec",
  year: "device_clock_year",
  month: "device_clock_month",
  day: "device_clock_day",
  dayCounter: "device_clock_day_counter",
}

function wholeBetween(value: unknown, min: number, max: number): number | null {
  return Number.isInteger(value) && (value as number) >= min && (value as number) <= max
    ? (value as number)
    : null
}

const twoDigits = (value: number) => String(value).padStart(2, "0")

function calendarDate(year: unknown, month: unknown, day: unknown): string | null {
  const y = wholeBetween(year, 2000, 2099)
  const m = wholeBetween(month, 1, 12)
  const d = wholeBetween(day, 1, 31)
  if (y === null || m === null || d === null) return null
  const exists = new Date(Date.UTC(y, m - 1, d)).getUTCDate() === d
  return exists ? `${y}-${twoDigits(m)}-${twoDigits(d)}` : null
}

export function parseDeviceClockReport(message: unknown): DeviceClockReport | undefined {
  if (!isObject(message)) return undefined
  const compact = isObject(message.o)
  const keys = compact ? COMPACT_KEYS : LONG_KEYS
  const source = [message.o, message.metrics].find(isObject) ?? message
  if (!(keys.hour in source) && !(keys.minute in source)) return undefined

  const hour = wholeBetween(source[keys.hour], 0, 23)
  const minute = wholeBetween(source[keys.minute], 0, 59)
  const second = wholeBetween(source[keys.second], 0, 59)
  const parts = hour === null || minute === null ? null : [hour, minute]
  if (parts && second !== null) parts.push(second)

  const reportedAt = message.reported_at ?? message.timestamp
  const report: DeviceClockReport = {
    date: calendarDate(source[keys.year], source[keys.month], source[keys.day]),
    time: parts?.map(twoDigits).join(":") ?? null,
    reported_at:
      typeof reportedAt === "string" && !Number.isNaN(Date.parse(reportedAt)) ? reportedAt : null,
  }
  if (typeof message.device_id === "string") report.device_id = message.device_id
  if (keys.dayCounter in source) {
    report.day_counter = wholeBetween(source[keys.dayCounter], 0, 255)
  }
  return report
}
