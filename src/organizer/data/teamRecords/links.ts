/*
 * Records which item of this device belongs to which team copy, and the revision and digest at
 * which the two last agreed. A link begins unconfirmed through share or confirmed through adopt,
 * and confirm later moves it to another revision. New links go through add, which refuses an item
 * that has one already. Changes go through one helper that finds the link by its team item id.
 */
import type { SqlTransaction } from "@/core/sqlite"
import { type Columns, type RecordsContext, withinTransaction } from "@/organizer/data/database"
import type { OrganizerItemKind } from "@/organizer/data/records"
import { OrganizerNotFoundError } from "@/organizer/data/scope"
import { checkHash, checkIds, checkInteger, checkKind, refuse } from "./checks"
import { teamTable } from "./table"

export type UnshareableReason = "invalid_payload" | "kind_mismatch"

/** Ties an item of this device to its copy. */
export interface TeamLink {
  kind: OrganizerItemKind
  localId: string
  teamItemId: string
  /** The copy's revision that `syncedHash` belongs to; null until the service took the item. */
  revision: number | null
  /** Digest of the content that was last the same here and there. */
  syncedHash: string | null
  /** The user chose the team's version, and the item here differs: it isn't sent. */
  diverged: boolean
  unshareableReason: UnshareableReason | null
}

interface LinkRow {
  kind: string
  local_id: string
  team_item_id: string
  revision: number | null
  synced_hash: string | null
  diverged: number
  unshareable_reason: UnshareableReason | null
}

const fromRow = (row: LinkRow): TeamLink => ({
  kind: checkKind(row.kind),
  localId: row.local_id,
  teamItemId: row.team_item_id,
  revision: row.revision,
  syncedHash: row.synced_hash,
  diverged: row.diverged === 1,
  unshareableReason: row.unshareable_reason,
})

export function createTeamLinksRepository(context: RecordsContext) {
  const { db, uuid } = context
  const links = teamTable<LinkRow>(context, "team_links", "kind, local_id")

  async function find(wanted: Columns, tx?: SqlTransaction): Promise<TeamLink | null> {
    const row = await links.first(wanted, tx)
    return row && fromRow(row)
  }

  // Async so that a kind refused by checkKind rejects the promise instead of throwing at the call.
  const get = async (kind: OrganizerItemKind, localId: string, tx?: SqlTransaction) =>
    find({ kind: checkKind(kind), local_id: localId }, tx)
  const getByTeamItem = (teamItemId: string, tx?: SqlTransaction) =>
    find({ team_item_id: teamItemId }, tx)

  const add = (
    link: Pick<TeamLink, "kind" | "localId" | "teamItemId" | "revision" | "syncedHash">,
    tx?: SqlTransaction,
  ): Promise<TeamLink> =>
    withinTransaction(db, tx, async (tx) => {
      const { kind, localId, teamItemId, revision, syncedHash } = link
      checkIds({ local_id: localId, team_item_id: teamItemId })
      // The lookup checks the kind as well, which is why add doesn't do it separately. An item
      // that is already linked is refused even under another team item id.
      if (await get(kind, localId, tx)) refuse("el elemento ya está compartido")
      // The columns for divergence and for the unshareable reason aren't given, so a new link
      // takes the table's defaults.
      await links.insert(
        {
          kind,
          local_id: localId,
          team_item_id: teamItemId,
          revision,
          synced_hash: syncedHash,
        },
        tx,
      )
      // Read back so that the result carries those defaults. The row was written in this very
      // transaction, so it can't be null here.
      return (await get(kind, localId, tx)) as TeamLink
    })

  // The changes are a function of the stored link, so markDiverged can look at its revision inside
  // the transaction and refuse before anything is written.
  const change = (
    teamItemId: string,
    changes: (link: TeamLink) => Columns,
    tx?: SqlTransaction,
  ): Promise<void> =>
    withinTransaction(db, tx, async (tx) => {
      checkIds({ team_item_id: teamItemId })
      const link = await getByTeamItem(teamItemId, tx)
      // An unknown id is an error, not an update that silently matches nothing.
      if (!link) throw new OrganizerNotFoundError("team_link", teamItemId)
      await links.update({ team_item_id: teamItemId }, changes(link), tx)
    })

  return {
    get,
    getByTeamItem,
    list: async (tx?: SqlTransaction): Promise<TeamLink[]> =>
      (await links.select({}, tx)).map(fromRow),

    /** For an item that the service doesn't know yet. */
    share: (kind: OrganizerItemKind, localId: string, tx?: SqlTransaction) =>
      add({ kind, localId, teamItemId: uuid(), revision: null, syncedHash: null }, tx),

    /** For an item made from a copy. */
    adopt: async (
      link: Pick<TeamLink, "kind" | "localId" | "teamItemId"> & {
        revision: number
        syncedHash: string
      },
      tx?: SqlTransaction,
    ) => {
      // An adopted item starts out confirmed, so it needs a real revision and digest, where share
      // leaves both null.
      checkInteger("revision", link.revision, 1)
      checkHash(link.syncedHash)
      return add(link, tx)
    },

    /** Item and copy are the same again. */
    confirm: async (
      teamItemId: string,
      revision: number,
      syncedHash: string,
      tx?: SqlTransaction,
    ) => {
      checkInteger("revision", revision, 1)
      checkHash(syncedHash)
      // Revision and digest are written together, because the digest describes the content of that
      // revision. Confirming also ends a divergence.
      await change(teamItemId, () => ({ revision, synced_hash: syncedHash, diverged: 0 }), tx)
    },

    markDiverged: async (teamItemId: string, syncedHash: string, tx?: SqlTransaction) => {
      checkHash(syncedHash)
      // The revision stays and the digest is replaced. A link whose revision is still null has no
      // agreed version to differ from, so it is refused.
      await change(
        teamItemId,
        ({ revision }) =>
          revision === null
            ? refuse("solo un enlace confirmado puede divergir")
            : { synced_hash: syncedHash, diverged: 1 },
        tx,
      )
    },

    // Touches the reason alone; revision, digest and divergence stay as they are.
    markUnshareable: (teamItemId: string, reason: UnshareableReason, tx?: SqlTransaction) =>
      change(teamItemId, () => ({ unshareable_reason: reason }), tx),

    remove: (teamItemId: string, tx?: SqlTransaction) =>
      links.remove({ team_item_id: teamItemId }, tx),
  }
}
