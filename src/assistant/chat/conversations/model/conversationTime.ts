import { differenceInCalendarDays } from "date-fns"
import { writtenDate } from "@/i18n"

/** Short: the hour for today, the weekday for this week, else the date. */
export function formatConversationTime(iso: string, now: number): string {
  const days = differenceInCalendarDays(now, iso)
  if (days < 1) return writtenDate(iso, { hour: "2-digit", minute: "2-digit" })
  if (days < 7) return writtenDate(iso, { weekday: "short" })
  return writtenDate(iso, { day: "numeric", month: "short" })
}
