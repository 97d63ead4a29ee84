import type { ActivityRecord } from "@/core/activity"

export interface ActivityDay {
  key: string
  events: ActivityRecord[]
}

/** By the local calendar; the events come newest first. */
export function groupByDay(events: readonly ActivityRecord[]): ActivityDay[] {
  const days: ActivityDay[] = []
  for (const event of events) {
    const key = new Date(event.occurred_at).toDateString()
    const last = days.at(-1)
    if (last?.key === key) last.events.push(event)
    else days.push({ key, events: [event] })
  }
  return days
}
