import type { SqlTransaction } from "@/core/sqlite"
import {
  encodeFields,
  instant,
  oneOf,
  optionalText,
  type RecordsContext,
  text,
  withinTransaction,
} from "@/organizer/data/database"
import type { CanonicalInstant, InstantInput } from "@/organizer/data/scope"
import { requireItem } from "./itemRef"
import { itemTable } from "./itemTable"
import { reminderIdsOf } from "./reminders"
import {
  TIMED_COLUMNS,
  TIMED_DEFAULTS,
  TIMED_SOURCES,
  type TimedFilter,
  type TimedInput,
  type TimedItem,
  type TimedPatch,
  timedCodecs,
  timedConditions,
} from "./timedItems"

export interface OrganizerEvent extends TimedItem {
  task_id: string | null
  starts_at: CanonicalInstant
}

export interface EventInput extends TimedInput {
  starts_at: InstantInput
  task_id?: string | null
}

export interface EventPatch extends TimedPatch {
  starts_at?: InstantInput
}

export interface EventFilter extends TimedFilter {
  task_id?: string
}

const CODECS = {
  room_id: optionalText,
  starts_at: instant,
  description: text,
  ...timedCodecs,
}

export type EventsRepository = ReturnType<typeof createEventsRepository>

export function createEventsRepository(context: RecordsContext) {
  const { db, scope, uuid, now } = context
  const events = itemTable<OrganizerEvent>(context, {
    table: "events",
    entity: "evento",
    columns: `id, task_id, starts_at, ${TIMED_COLUMNS}`,
    orderBy: "starts_at, id",
  })

  return {
    get: events.get,

    list: async (filter: EventFilter = {}, tx?: SqlTransaction): Promise<OrganizerEvent[]> =>
      events.select([...timedConditions("starts_at", filter), ["task_id = ?", filter.task_id]], tx),

    create: (input: EventInput, tx?: SqlTransaction): Promise<OrganizerEvent> =>
      withinTransaction(db, tx, async (tx) => {
        const task_id = input.task_id ?? null
        if (task_id !== null) {
          await requireItem(tx, scope, { kind: "task", id: task_id }, "tarea")
        }
        const id = uuid()
        const created_at = now()
        const source_type = oneOf(TIMED_SOURCES, input.source_type ?? "manual")
        const fields = encodeFields(CODECS, input, TIMED_DEFAULTS)
        return events.insert(
          id,
          { ...fields, task_id, source_type, created_at, updated_at: created_at },
          tx,
        )
      }),

    update: (id: string, patch: EventPatch, tx?: SqlTransaction): Promise<OrganizerEvent> =>
      events.update(id, { codecs: CODECS, patch, now }, tx),

    delete: (id: string, tx?: SqlTransaction): Promise<{ reminderNativeIds: number[] }> =>
      withinTransaction(db, tx, async (tx) => {
        const reminderNativeIds = await reminderIdsOf(tx, scope, { kind: "event", id })
        await events.remove(id, tx)
        return { reminderNativeIds }
      }),
  }
}
