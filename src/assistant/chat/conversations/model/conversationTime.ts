const DAY_MS = 86_400_000

/** Short: the hour for today, the weekday for this week, else the date. */
export function formatConversationTime(iso: string, now: number): string {
  const time = new Date(iso)
  const age = now - time.getTime()
  if (age < DAY_MS) return time.toLocaleTimeString("es", { hour: "2-digit", minute: "2-digit" })
  if (age < 7 * DAY_MS) return time.toLocaleDateString("es", { weekday: "short" })
  return time.toLocaleDateString("es", { day: "numeric", month: "short" })
}
