/*
 * Stores the tasks of one scope on top of `itemTable`, adding what is particular to them: a due
 * time, their codecs and defaults, and the links from events and reminders. Input passes through
 * the codecs before it reaches the table. Creating and deleting go through `withinTransaction`,
 * while reading and updating hand `tx` straight to the table.
 */
import type { SqlTransaction } from "@/core/sqlite"
import {
  encodeFields,
  IN_SCOPE,
  instant,
  oneOf,
  optionalText,
  type RecordsContext,
  scopeIds,
  text,
  withinTransaction,
} from "@/organizer/data/database"
import {
  type CanonicalInstant,
  type InstantInput,
  toCanonicalInstant,
} from "@/organizer/data/scope"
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

export interface OrganizerTask extends TimedItem {
  name: string
  due_at: CanonicalInstant
}

export interface TaskInput extends TimedInput {
  name: string
  due_at: InstantInput
  created_at?: InstantInput
}

export interface TaskPatch extends TimedPatch {
  name?: string
  due_at?: InstantInput
}

/**
 * `source_type` and `created_at` have no codec here: `create` converts them itself, and
 * `TaskPatch` doesn't offer them.
 */
const CODECS = {
  room_id: optionalText,
  name: text,
  description: text,
  due_at: instant,
  ...timedCodecs,
}

export type TasksRepository = ReturnType<typeof createTasksRepository>

export function createTasksRepository(context: RecordsContext) {
  const { db, scope, uuid, now } = context
  // Due times are canonical text, so ordering by them is chronological; `id` settles ties and
  // keeps the order stable.
  const tasks = itemTable<OrganizerTask>(context, {
    table: "tasks",
    entity: "tarea",
    columns: `id, name, due_at, ${TIMED_COLUMNS}`,
    orderBy: "due_at, id",
  })

  return {
    get: tasks.get,

    list: async (filter: TimedFilter = {}, tx?: SqlTransaction): Promise<OrganizerTask[]> =>
      tasks.select(timedConditions("due_at", filter), tx),

    create: (input: TaskInput, tx?: SqlTransaction): Promise<OrganizerTask> =>
      withinTransaction(db, tx, async (tx) => {
        const id = uuid()
        // A given time is normalised: `2026-03-10T12:00:00+02:00` becomes
        // `2026-03-10T10:00:00.000000Z`. The same value then serves as `updated_at`, so a new task
        // starts with both equal.
        const created_at =
          input.created_at === undefined ? now() : toCanonicalInstant(input.created_at)
        const source_type = oneOf(TIMED_SOURCES, input.source_type ?? "manual")
        const fields = encodeFields(CODECS, input, TIMED_DEFAULTS)
        return tasks.insert(id, { ...fields, source_type, created_at, updated_at: created_at }, tx)
      }),

    update: (id: string, patch: TaskPatch, tx?: SqlTransaction): Promise<OrganizerTask> =>
      tasks.update(id, { codecs: CODECS, patch, now }, tx),

    /** Its events stay, without a task. */
    delete: (id: string, tx?: SqlTransaction): Promise<{ reminderNativeIds: number[] }> =>
      withinTransaction(db, tx, async (tx) => {
        // Events are detached before the task is removed, so that none is left pointing at a
        // missing task.
        await tx.run(`UPDATE events SET task_id = NULL WHERE ${IN_SCOPE} AND task_id = ?`, [
          ...scopeIds(scope),
          id,
        ])
        // The ids must be collected while the task still exists; the caller gets them to deal with
        // the native notifications.
        const reminderNativeIds = await reminderIdsOf(tx, scope, { kind: "task", id })
        await tasks.remove(id, tx)
        return { reminderNativeIds }
      }),
  }
}
