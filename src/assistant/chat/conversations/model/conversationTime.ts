import { writtenDate } from "@/i18n"

const DAY_MS = 86_400_000

/** Short: the hour for today, the weekday for this week, else the date. */
export function formatConversationTime(iso: string, now: number): string {
  const age = now - Date.parse(iso)
  if (age < DAY_MS) return writtenDate(iso, { hour: "2-digit", minute: "2-digit" })
  if (age < 7 * DAY_MS) return writtenDate(iso, { weekday: "short" })
  return writtenDate(iso, { day: "numeric", month: "short" })
}
