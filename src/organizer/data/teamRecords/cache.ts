/*
 * Keeps the last known copy of each team item in the database, deleted ones included. Writes come
 * in batches through apply, which checks the entries and then replaces the rows one by one inside
 * one transaction. Reads turn the rows back into entries and check their kind again.
 */
import type { SqlTransaction } from "@/core/sqlite"
import { type RecordsContext, withinTransaction } from "@/organizer/data/database"
import type { OrganizerItemKind } from "@/organizer/data/records"
import { checkIds, checkInteger, checkJson, checkKind, refuse } from "./checks"
import { teamTable } from "./table"

/** A copy as the service last described it, the user's own or another member's. */
export interface TeamCacheEntry {
  teamItemId: string
  kind: OrganizerItemKind
  ownerUserId: string
  revision: number
  /** Its place among the service's changes. */
  seq: number
  deleted: boolean
  /** JSON; null exactly when it is deleted. */
  payload: string | null
}

interface CacheRow {
  team_item_id: string
  kind: string
  owner_user_id: string
  revision: number
  seq: number
  /**
   * SQLite has no boolean type: 1 is deleted and 0 is alive, translated in fromRow and in apply.
   */
  deleted: number
  payload: string | null
}

const fromRow = (row: CacheRow): TeamCacheEntry => ({
  teamItemId: row.team_item_id,
  kind: checkKind(row.kind),
  ownerUserId: row.owner_user_id,
  revision: row.revision,
  seq: row.seq,
  deleted: row.deleted === 1,
  payload: row.payload,
})

function checkEntry(entry: TeamCacheEntry): void {
  checkIds({ team_item_id: entry.teamItemId, owner_user_id: entry.ownerUserId })
  checkKind(entry.kind)
  checkInteger("revision", entry.revision, 1)
  checkInteger("seq", entry.seq, 1)
  // Refuses both mismatches, deleted with a payload and alive without one. A deleted entry with a
  // null payload compares true with true and passes.
  if (entry.deleted !== (entry.payload === null)) {
    refuse("una copia borrada no lleva contenido y una viva sí")
  }
  if (entry.payload !== null) checkJson("payload", entry.payload)
}

export function createTeamCacheRepository(context: RecordsContext) {
  const { db } = context
  const copies = teamTable<CacheRow>(context, "team_cache", "seq")

  return {
    get: async (teamItemId: string, tx?: SqlTransaction): Promise<TeamCacheEntry | null> => {
      const row = await copies.first({ team_item_id: teamItemId }, tx)
      return row && fromRow(row)
    },

    list: async (tx?: SqlTransaction): Promise<TeamCacheEntry[]> =>
      (await copies.select({}, tx)).map(fromRow),

    apply: (entries: readonly TeamCacheEntry[], tx?: SqlTransaction): Promise<void> =>
      withinTransaction(db, tx, async (tx) => {
        // The whole batch is checked before the first write, so one bad entry refuses it with no
        // row touched.
        entries.forEach(checkEntry)
        for (const entry of entries) {
          // Removing first replaces a stored copy whole. Neither revision nor seq is compared with
          // the old row, so whatever comes later in the batch wins, and callers must pass entries
          // in the order they should apply.
          await copies.remove({ team_item_id: entry.teamItemId }, tx)
          await copies.insert(
            {
              team_item_id: entry.teamItemId,
              kind: entry.kind,
              owner_user_id: entry.ownerUserId,
              revision: entry.revision,
              seq: entry.seq,
              deleted: entry.deleted ? 1 : 0,
              payload: entry.payload,
            },
            tx,
          )
        }
      }),

    clear: (tx?: SqlTransaction) => copies.remove({}, tx),
  }
}
