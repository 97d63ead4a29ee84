import { format } from "date-fns"

const WRITTEN_DAY = new Intl.DateTimeFormat("es", {
  weekday: "long",
  day: "numeric",
  month: "long",
})

export const writtenDay = (date: Date) => WRITTEN_DAY.format(date)

export const timeOfDay = (date: Date) => format(date, "HH:mm")
