import { differenceInCalendarDays } from "date-fns"
import { writtenDate } from "@/i18n"

interface DayTexts {
  today: string
  tomorrow: string
}

export function formatBoardWhen(
  dateText: string | null,
  now: Date,
  language: string,
  { today, tomorrow }: DayTexts,
  withTime = false,
): string {
  const date = new Date(dateText ?? "")
  if (Number.isNaN(date.getTime())) return ""
  const write = (options: Intl.DateTimeFormatOptions) => writtenDate(date, options, language)
  const days = differenceInCalendarDays(date, now)
  if (days === 0) return withTime ? write({ hour: "2-digit", minute: "2-digit" }) : today
  if (days === 1) return tomorrow
  return days >= 2 && days <= 6
    ? write({ weekday: "short" })
    : write({ day: "numeric", month: "short" })
}
