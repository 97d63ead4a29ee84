import { format } from "date-fns"

/** The value of a date-time field: local, to the minute. */
export const toLocalDateTimeInput = (date: Date) => format(date, "yyyy-MM-dd'T'HH:mm")

/** Keeps a date-time field from taking a year of more than four digits. */
export const LAST_LOCAL_DATE_TIME = "9999-12-31T23:59"

const FIRST_YEAR = 1000

/** Null for what is no date. Not every platform keeps other texts out of such a field, and "26" is the year 0026. */
export function localDateTimeToIso(text: string): string | null {
  const date = new Date(text)
  return date.getFullYear() >= FIRST_YEAR ? date.toISOString() : null
}
