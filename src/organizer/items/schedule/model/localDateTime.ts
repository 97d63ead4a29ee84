import { format } from "date-fns"

/** The value of a date-time field: local, to the minute. */
export const toLocalDateTimeInput = (date: Date) => format(date, "yyyy-MM-dd'T'HH:mm")

export const localDateTimeToIso = (text: string) => new Date(text).toISOString()
