import { format } from "date-fns"

/** "05 Mar", with the month in the language of the app. */
export function shortDay(date: Date, language: string): string {
  const month = new Intl.DateTimeFormat(language, { month: "short" }).format(date)
  return `${format(date, "dd")} ${month}`
}

export const shortTime = (date: Date) => format(date, "HH:mm")
