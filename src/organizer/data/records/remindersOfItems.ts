import type { SqlTransaction } from "@/core/sqlite"
import { IN_SCOPE, scopeIds } from "@/organizer/data/database"
import { type OrganizerScope, toCanonicalInstant } from "@/organizer/data/scope"

const KINDS = [
  { table: "tasks", column: "task_id", time: "due_at" },
  { table: "events", column: "event_id", time: "starts_at" },
] as const

/** By whole tables: asked for one by one, the items of some years would take a phone a minute. */
export async function alignReminders(tx: SqlTransaction, scope: OrganizerScope): Promise<boolean> {
  const ids = scopeIds(scope)
  let changed = false
  for (const { table, column, time } of KINDS) {
    const openItem = `SELECT id FROM ${table} WHERE ${IN_SCOPE} AND completed = 0`
    const itsTime = `(SELECT ${time} FROM ${table} AS item
      WHERE item.principal_id = reminders.principal_id
        AND item.workspace_id = reminders.workspace_id AND item.id = reminders.${column})`
    const reminders = `${IN_SCOPE} AND ${column} IS NOT NULL`
    const surplus = `${reminders} AND ${column} NOT IN (${openItem})`
    const moved = `${reminders} AND fire_at <> ${itsTime}`
    const missing = `${IN_SCOPE} AND completed = 0
      AND id NOT IN (SELECT ${column} FROM reminders WHERE ${reminders})`

    const [found] = await tx.all<{ changes: number }>(
      `SELECT (SELECT count(*) FROM reminders WHERE ${surplus})
        + (SELECT count(*) FROM reminders WHERE ${moved})
        + (SELECT count(*) FROM ${table} WHERE ${missing}) AS changes`,
      [...ids, ...ids, ...ids, ...ids, ...ids],
    )
    if (!found?.changes) continue
    changed = true
    await tx.run(`DELETE FROM reminders WHERE ${surplus}`, [...ids, ...ids])
    await tx.run(
      `UPDATE reminders SET fire_at = ${itsTime}, notified_at = NULL WHERE ${moved}`,
      ids,
    )
    await tx.run(
      `INSERT INTO reminders (principal_id, workspace_id, ${column}, fire_at)
        SELECT principal_id, workspace_id, id, ${time} FROM ${table}
          WHERE ${missing} ORDER BY ${time}, id`,
      [...ids, ...ids],
    )
  }
  return changed
}

/** A phone corrects its clock by moments all the time: what it has just shown isn't shown again. */
const CORRECTION_MS = 5 * 60_000

/**
 * Makes those pending again that were marked while the clock was ahead. An item written after `now`
 * tells that the clock is behind instead: once set right, it would show all old reminders at once.
 */
export async function reopenEarlyReminders(
  tx: SqlTransaction,
  scope: OrganizerScope,
  now: Date,
): Promise<void> {
  const ids = scopeIds(scope)
  const at = toCanonicalInstant(now)
  const justNow = toCanonicalInstant(new Date(now.getTime() + CORRECTION_MS))
  for (const { table, column } of KINDS) {
    await tx.run(
      `UPDATE reminders SET notified_at = NULL
        WHERE ${IN_SCOPE} AND fire_at > ? AND notified_at > ?
          AND ${column} IN (SELECT id FROM ${table} WHERE ${IN_SCOPE} AND created_at <= ?)`,
      [...ids, at, justNow, ...ids, at],
    )
  }
}
