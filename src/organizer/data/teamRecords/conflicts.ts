/*
 * Stores the clashes between a version from this device and the service's, each with both
 * contents. A conflict is opened or reopened by upsert, moves between open and resolving through
 * setState, and ends by being removed, as there is no state for a settled one. The writes that
 * first look a conflict up do so in the same transaction.
 */
import type { SqlTransaction } from "@/core/sqlite"
import { type RecordsContext, withinTransaction } from "@/organizer/data/database"
import { OrganizerNotFoundError } from "@/organizer/data/scope"
import { checkIds, checkJson, refuse } from "./checks"
import { teamTable } from "./table"

/** The service refused a version, because the copy had changed meanwhile. */
export interface TeamConflict {
  conflictId: string
  teamItemId: string
  /** Both JSON. */
  serverPayload: string
  incomingPayload: string
  /** Resolving: the user has chosen, and the service hasn't accepted it yet. */
  state: "open" | "resolving"
}

interface ConflictRow {
  conflict_id: string
  team_item_id: string
  server_payload: string
  incoming_payload: string
  state: string
}

/**
 * Any stored state other than resolving is read as open, so an unexpected value counts as a
 * question still to be answered.
 */
const fromRow = (row: ConflictRow): TeamConflict => ({
  conflictId: row.conflict_id,
  teamItemId: row.team_item_id,
  serverPayload: row.server_payload,
  incomingPayload: row.incoming_payload,
  state: row.state === "resolving" ? "resolving" : "open",
})

export function createTeamConflictsRepository(context: RecordsContext) {
  const { db } = context
  const conflicts = teamTable<ConflictRow>(context, "team_conflicts", "conflict_id")

  async function get(conflictId: string, tx?: SqlTransaction): Promise<TeamConflict | null> {
    const row = await conflicts.first({ conflict_id: conflictId }, tx)
    return row && fromRow(row)
  }

  return {
    get,
    list: async (tx?: SqlTransaction): Promise<TeamConflict[]> =>
      (await conflicts.select({}, tx)).map(fromRow),
    forItem: async (teamItemId: string, tx?: SqlTransaction): Promise<TeamConflict[]> =>
      (await conflicts.select({ team_item_id: teamItemId }, tx)).map(fromRow),

    /** Asks the user anew, whatever was answered before. */
    upsert: (conflict: Omit<TeamConflict, "state">, tx?: SqlTransaction): Promise<void> =>
      withinTransaction(db, tx, async (tx) => {
        const { conflictId, teamItemId, serverPayload, incomingPayload } = conflict
        checkIds({ conflict_id: conflictId, team_item_id: teamItemId })
        checkJson("server_payload", serverPayload)
        checkJson("incoming_payload", incomingPayload)
        // Used for the update and the insert alike, so a known conflict gets the new contents and
        // goes back to open even if it was resolving. The id is left out because the update finds
        // the row by it.
        const columns = {
          team_item_id: teamItemId,
          server_payload: serverPayload,
          incoming_payload: incomingPayload,
          state: "open",
        }
        // The lookup uses the same tx as the write, so the choice between update and insert rests
        // on the state that is being written to.
        await ((await get(conflictId, tx))
          ? conflicts.update({ conflict_id: conflictId }, columns, tx)
          : conflicts.insert({ conflict_id: conflictId, ...columns }, tx))
      }),

    setState: (
      conflictId: string,
      state: TeamConflict["state"],
      tx?: SqlTransaction,
    ): Promise<void> =>
      withinTransaction(db, tx, async (tx) => {
        // The type admits no other state, but that holds only at compile time; this check also
        // covers values that were cast.
        if (state !== "open" && state !== "resolving") refuse("estado de conflicto inválido")
        // Without this, an update for an unknown id would match no row and pass for a success.
        if (!(await get(conflictId, tx))) {
          throw new OrganizerNotFoundError("team_conflict", conflictId)
        }
        await conflicts.update({ conflict_id: conflictId }, { state }, tx)
      }),

    remove: (conflictId: string, tx?: SqlTransaction) =>
      conflicts.remove({ conflict_id: conflictId }, tx),
    // Drops whatever conflicts forItem would list for the item.
    removeForItem: (teamItemId: string, tx?: SqlTransaction) =>
      conflicts.remove({ team_item_id: teamItemId }, tx),
  }
}
