import { MAX_DURATION_MIN } from "@/organizer/data/records"
import type { OrganizerStore } from "@/organizer/data/store"
import { endOfPlaced, freeColumn } from "./model/freeColumn"
import type { TimedPayload } from "./model/payloads"

/** What began earlier than this before a new item has ended. */
const LONGEST_MS = MAX_DURATION_MIN * 60_000

/** The column that was picked for a new item, or else one where it covers no other. */
export async function columnOf(
  store: OrganizerStore,
  { column_index, duration_min }: TimedPayload,
  start: string,
): Promise<number> {
  if (column_index !== undefined) return column_index
  const item = { start, duration_min }
  const around = { from: new Date(Date.parse(start) - LONGEST_MS), to: new Date(endOfPlaced(item)) }
  const [tasks, events] = await Promise.all([store.tasks.list(around), store.events.list(around)])
  return freeColumn(item, [
    ...tasks.map((task) => ({ ...task, start: task.due_at })),
    ...events.map((event) => ({ ...event, start: event.starts_at })),
  ])
}
