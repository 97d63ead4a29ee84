/*
 * Keeps the `scopes` row of one scope. `ensure` has to run first: both reading and fixing the
 * legacy choice fail while the row is missing. Each write passes the caller's `tx` to
 * `withinTransaction`, so its checks and its statements run on one transaction.
 */
import type { SqlTransaction } from "@/core/sqlite"
import {
  IN_SCOPE,
  insertRow,
  type RecordsContext,
  reader,
  scopeIds,
  withinTransaction,
} from "@/organizer/data/database"
import { OrganizerNotFoundError, OrganizerValidationError } from "@/organizer/data/scope"

/** What became of the records that the service held before the organizer lived on the device. */
export type LegacyChoice = "imported" | "empty"

export type ScopeStateRepository = ReturnType<typeof createScopeStateRepository>

export function createScopeStateRepository({ db, scope, now }: RecordsContext) {
  const ids = scopeIds(scope)

  // Null means that the row exists and nothing was chosen yet; a missing row throws instead, so
  // the two can't be confused.
  async function legacyChoice(tx?: SqlTransaction): Promise<LegacyChoice | null> {
    const [row] = await reader(db, tx).all<{ legacy_choice: LegacyChoice | null }>(
      `SELECT legacy_choice FROM scopes WHERE ${IN_SCOPE}`,
      ids,
    )
    if (!row) throw new OrganizerNotFoundError("ámbito", scope.workspaceId)
    return row.legacy_choice
  }

  return {
    legacyChoice,

    ensure: (tx?: SqlTransaction): Promise<void> =>
      withinTransaction(db, tx, async (tx) => {
        // An existing row is left alone, so calling this again changes neither `created_at` nor
        // the choice.
        const found = await tx.all(`SELECT 1 FROM scopes WHERE ${IN_SCOPE}`, ids)
        if (found.length === 0) await insertRow(tx, scope, "scopes", { created_at: now() })
      }),

    /** Can be made once. */
    setLegacyChoice: (choice: LegacyChoice, tx?: SqlTransaction): Promise<void> =>
      withinTransaction(db, tx, async (tx) => {
        if (choice !== "imported" && choice !== "empty") {
          throw new OrganizerValidationError("elección legacy desconocida")
        }
        // Reading through the same `tx` keeps the check and the update together. It also throws
        // when the row is missing, where the UPDATE would quietly match nothing.
        if ((await legacyChoice(tx)) !== null) {
          throw new OrganizerValidationError("la elección legacy ya está fijada")
        }
        await tx.run(
          `UPDATE scopes SET legacy_choice = ?, legacy_decided_at = ? WHERE ${IN_SCOPE}`,
          [choice, now(), ...ids],
        )
      }),

    /** Deletes everything of the scope; its reminders' notifications are the caller's to cancel. */
    retire: (tx?: SqlTransaction): Promise<{ reminderNativeIds: number[] }> =>
      withinTransaction(db, tx, async (tx) => {
        // Read before the delete, since the reminders go with their scope and their native ids
        // could no longer be found.
        const reminders = await tx.all<{ native_id: number }>(
          `SELECT native_id FROM reminders WHERE ${IN_SCOPE}`,
          ids,
        )
        await tx.run(`DELETE FROM scopes WHERE ${IN_SCOPE}`, ids)
        return { reminderNativeIds: reminders.map(({ native_id }) => native_id) }
      }),
  }
}
