import { format } from "date-fns"

/** The value of a date-time field: local, to the minute. */
export const toLocalDateTimeInput = (date: Date) => format(date, "yyyy-MM-dd'T'HH:mm")

/** Keeps a date-time field from taking a year of more than four digits. */
export const LAST_LOCAL_DATE_TIME = "9999-12-31T23:59"

/** Null for what is no date. Not every platform keeps other texts out of such a field. */
export function localDateTimeToIso(text: string): string | null {
  const date = new Date(text)
  return Number.isNaN(date.getTime()) ? null : date.toISOString()
}
