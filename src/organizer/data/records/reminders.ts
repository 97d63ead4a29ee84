import type { SqlTransaction } from "@/core/sqlite"
import {
  IN_SCOPE,
  insertRow,
  type RecordsContext,
  reader,
  scopeIds,
  withinTransaction,
} from "@/organizer/data/database"
import {
  type CanonicalInstant,
  type InstantInput,
  OrganizerNotFoundError,
  type OrganizerScope,
  OrganizerValidationError,
  toCanonicalInstant,
} from "@/organizer/data/scope"
import { type OrganizerItemRef, requireItem } from "./itemRef"
import { alignReminders, reopenEarlyReminders } from "./remindersOfItems"

export interface OrganizerReminder {
  native_id: number
  kind: "task" | "event"
  item_id: string
  fire_at: CanonicalInstant
  /** Set once the reminder's time has come. */
  notified_at: CanonicalInstant | null
}

const COLUMNS = `native_id, CASE WHEN task_id IS NULL THEN 'event' ELSE 'task' END AS kind,
  coalesce(task_id, event_id) AS item_id, fire_at, notified_at`

/** A statement takes 999 values at most on older phones. */
const IDS_AT_ONCE = 500

function targetColumn({ kind }: OrganizerItemRef): string {
  if (kind !== "task" && kind !== "event") {
    throw new OrganizerValidationError("tipo de elemento sin recordatorio")
  }
  return `${kind}_id`
}

export async function reminderIdsOf(
  db: SqlTransaction,
  scope: OrganizerScope,
  target: OrganizerItemRef,
): Promise<number[]> {
  const rows = await db.all<{ native_id: number }>(
    `SELECT native_id FROM reminders WHERE ${IN_SCOPE} AND ${targetColumn(target)} = ?`,
    [...scopeIds(scope), target.id],
  )
  return rows.map(({ native_id }) => native_id)
}

export type RemindersRepository = ReturnType<typeof createRemindersRepository>

export function createRemindersRepository({ db, scope }: RecordsContext) {
  const ids = scopeIds(scope)

  async function forTarget(
    target: OrganizerItemRef,
    tx?: SqlTransaction,
  ): Promise<OrganizerReminder | null> {
    const [reminder] = await reader(db, tx).all<OrganizerReminder>(
      `SELECT ${COLUMNS} FROM reminders WHERE ${IN_SCOPE} AND ${targetColumn(target)} = ?`,
      [...ids, target.id],
    )
    return reminder ?? null
  }

  return {
    forTarget,

    /** An item's second reminder takes the place of its first, under the same number. */
    schedule: (
      target: OrganizerItemRef,
      fireAt: InstantInput,
      tx?: SqlTransaction,
    ): Promise<OrganizerReminder> =>
      withinTransaction(db, tx, async (tx) => {
        const column = targetColumn(target)
        const fire_at = toCanonicalInstant(fireAt)
        await requireItem(tx, scope, target)
        if (await forTarget(target, tx)) {
          await tx.run(
            `UPDATE reminders SET fire_at = ?, notified_at = NULL WHERE ${IN_SCOPE} AND ${column} = ?`,
            [fire_at, ...ids, target.id],
          )
        } else {
          await insertRow(tx, scope, "reminders", { [column]: target.id, fire_at })
        }
        const reminder = await forTarget(target, tx)
        if (!reminder) throw new OrganizerNotFoundError("recordatorio", target.id)
        return reminder
      }),

    list: (tx?: SqlTransaction): Promise<OrganizerReminder[]> =>
      reader(db, tx).all(
        `SELECT ${COLUMNS} FROM reminders WHERE ${IN_SCOPE} ORDER BY fire_at, native_id`,
        ids,
      ),

    listDue: async (now: InstantInput, tx?: SqlTransaction): Promise<OrganizerReminder[]> =>
      reader(db, tx).all(
        `SELECT ${COLUMNS} FROM reminders
          WHERE ${IN_SCOPE} AND notified_at IS NULL AND fire_at <= ? ORDER BY fire_at, native_id`,
        [...ids, toCanonicalInstant(now)],
      ),

    markNotified: (
      nativeIds: number | readonly number[],
      at: InstantInput,
      tx?: SqlTransaction,
    ): Promise<void> =>
      withinTransaction(db, tx, async (tx) => {
        const notifiedAt = toCanonicalInstant(at)
        const marked = [nativeIds].flat()
        for (let start = 0; start < marked.length; start += IDS_AT_ONCE) {
          const some = marked.slice(start, start + IDS_AT_ONCE)
          const chosen = `${IN_SCOPE} AND native_id IN (${some.map(() => "?").join(", ")})`
          const found = await tx.all<{ native_id: number }>(
            `SELECT native_id FROM reminders WHERE ${chosen}`,
            [...ids, ...some],
          )
          const known = new Set(found.map(({ native_id }) => native_id))
          const missing = some.find((id) => !known.has(id))
          if (missing !== undefined) {
            throw new OrganizerNotFoundError("recordatorio", String(missing))
          }
          await tx.run(`UPDATE reminders SET notified_at = ? WHERE ${chosen}`, [
            notifiedAt,
            ...ids,
            ...some,
          ])
        }
      }),

    /** After a start with the clock ahead, for what is still to come by the right one. */
    reopenEarly: (now: Date, tx?: SqlTransaction): Promise<void> =>
      withinTransaction(db, tx, (tx) => reopenEarlyReminders(tx, scope, now)),

    remove: (target: OrganizerItemRef, tx?: SqlTransaction): Promise<number | null> =>
      withinTransaction(db, tx, async (tx) => {
        const [nativeId] = await reminderIdsOf(tx, scope, target)
        if (nativeId === undefined) return null
        await tx.run(`DELETE FROM reminders WHERE ${IN_SCOPE} AND native_id = ?`, [
          ...ids,
          nativeId,
        ])
        return nativeId
      }),

    /** Gives each open task and event one reminder at its time; true when something changed. */
    alignWithItems: (tx?: SqlTransaction): Promise<boolean> =>
      withinTransaction(db, tx, (tx) => alignReminders(tx, scope)),
  }
}
