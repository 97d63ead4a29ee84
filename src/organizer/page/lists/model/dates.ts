import { format } from "date-fns"
import { shortMonthIn } from "@/organizer/timeline/scale"

/** "05 Mar", with the month in the language of the app, and with the year of another one. */
export function shortDay(date: Date, language: string, now = new Date()): string {
  const day = `${format(date, "dd")} ${shortMonthIn(language)(date)}`
  return date.getFullYear() === now.getFullYear() ? day : `${day} ${date.getFullYear()}`
}

export const shortTime = (date: Date) => format(date, "HH:mm")
