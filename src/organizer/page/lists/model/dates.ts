import { format } from "date-fns"
import { shortMonthIn } from "@/organizer/timeline/scale"

/** "05 Mar", with the month in the language of the app. */
export function shortDay(date: Date, language: string): string {
  return `${format(date, "dd")} ${shortMonthIn(language)(date)}`
}

export const shortTime = (date: Date) => format(date, "HH:mm")
