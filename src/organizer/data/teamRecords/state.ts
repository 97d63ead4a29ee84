import type { SqlTransaction } from "@/core/sqlite"
import { type RecordsContext, withinTransaction } from "@/organizer/data/database"
import type { CanonicalInstant } from "@/organizer/data/scope"
import { checkIds, checkInteger, refuse } from "./checks"
import { teamTable } from "./table"

export type TeamRevokeCode = "team_disabled" | "consent_inactive" | "consent_revoked"
/** Why sharing ended: a refusal of the service, or the user's own wish. */
export type TeamStopReason = TeamRevokeCode | "user"

export interface TeamState {
  consent: "on" | "off"
  /** The service's number of this user's consent. */
  generation: number
  /** New at each start and stop. What was planned under an older one must not be written. */
  transitionId: string
  /** Stopped here, but the service hasn't confirmed it yet. */
  revokePending: boolean
  noticeVersion: string | null
  /** How far the service's changes have been read. */
  cursor: number
  stopReason: TeamStopReason | null
  updatedAt: CanonicalInstant
}

interface StateRow {
  consent: string
  generation: number
  transition_id: string
  revoke_pending: number
  notice_version: string | null
  cursor: number
  stop_reason: TeamStopReason | null
  updated_at: string
}

const LONGEST_VERSION = 32

export const isTeamOn = (state: TeamState | null): state is TeamState =>
  state !== null && state.consent === "on" && !state.revokePending

export function createTeamStateRepository(context: RecordsContext) {
  const { db, uuid, now } = context
  const states = teamTable<StateRow>(context, "team_state")
  const sharedData = (["team_outbox", "team_links", "team_cache", "team_conflicts"] as const).map(
    (table) => teamTable(context, table),
  )

  async function read(tx?: SqlTransaction): Promise<TeamState | null> {
    const row = await states.first({}, tx)
    return (
      row && {
        consent: row.consent === "on" ? "on" : "off",
        generation: row.generation,
        transitionId: row.transition_id,
        revokePending: row.revoke_pending === 1,
        noticeVersion: row.notice_version,
        cursor: row.cursor,
        stopReason: row.stop_reason,
        updatedAt: row.updated_at,
      }
    )
  }

  return {
    read,

    activate: (
      { generation, noticeVersion }: { generation: number; noticeVersion: string },
      tx?: SqlTransaction,
    ): Promise<TeamState> =>
      withinTransaction(db, tx, async (tx) => {
        checkInteger("generation", generation, 0)
        if (
          typeof noticeVersion !== "string" ||
          noticeVersion.length < 1 ||
          noticeVersion.length > LONGEST_VERSION
        ) {
          refuse("versión del aviso inválida")
        }
        const before = await read(tx)
        if (before?.revokePending) refuse("hay una revocación pendiente")
        if (before?.consent === "on") refuse("Team ya está activo")
        const columns = {
          consent: "on",
          generation,
          transition_id: uuid(),
          revoke_pending: 0,
          notice_version: noticeVersion,
          cursor: 0,
          stop_reason: null,
          updated_at: now(),
        }
        await (before ? states.update({}, columns, tx) : states.insert(columns, tx))
        return (await read(tx)) as TeamState
      }),

    /** Forgets everything shared; the user's own items stay. Gives the new transition id. */
    revokeLocally: (stopReason: TeamStopReason, tx?: SqlTransaction): Promise<string> =>
      withinTransaction(db, tx, async (tx) => {
        for (const table of sharedData) await table.remove({}, tx)
        const columns = {
          consent: "off",
          transition_id: uuid(),
          revoke_pending: 1,
          cursor: 0,
          stop_reason: stopReason,
          updated_at: now(),
        }
        await ((await read(tx))
          ? states.update({}, columns, tx)
          : states.insert({ ...columns, generation: 0 }, tx))
        return columns.transition_id
      }),

    /** False when sharing was started or stopped again meanwhile. */
    finishRevoke: (transitionId: string, tx?: SqlTransaction): Promise<boolean> =>
      withinTransaction(db, tx, async (tx) => {
        checkIds({ transition_id: transitionId })
        const state = await read(tx)
        if (!state?.revokePending || state.transitionId !== transitionId) return false
        await states.update({}, { revoke_pending: 0, updated_at: now() }, tx)
        return true
      }),

    setCursor: async (cursor: number, tx?: SqlTransaction): Promise<void> => {
      checkInteger("cursor", cursor, 0)
      await states.update({}, { cursor, updated_at: now() }, tx)
    },
  }
}
