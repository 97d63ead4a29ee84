/*
 * Holds the queue of requests to the service. An item's unsent operation is planned or rewritten
 * by upsertNext, nextDue picks what may go, and claim marks it as attempted, after which its
 * content stays. It then leaves through one of the removals, or is put off with reschedule and
 * claimed again. Times are compared as text, which works because canonical instants sort in time
 * order.
 */
import type { SqlTransaction } from "@/core/sqlite"
import { type RecordsContext, withinTransaction } from "@/organizer/data/database"
import type { OrganizerItemKind } from "@/organizer/data/records"
import {
  type CanonicalInstant,
  isCanonicalInstant,
  OrganizerNotFoundError,
} from "@/organizer/data/scope"
import { checkIds, checkJson, checkKind, refuse } from "./checks"
import { teamTable } from "./table"

/** The team's version wins, this device's does, or a mixture of both. */
export type ConflictChoice = "server" | "incoming" | "merged"

/** Something to tell the service. */
export interface TeamOutboxOp {
  /** The service answers the same to a repetition under the same id. */
  opId: string
  /**
   * Sending order. A waiting operation keeps its place when it is rewritten.
   */
  position: number
  teamItemId: string
  kind: OrganizerItemKind
  type: "put" | "delete" | "resolve"
  /** JSON, of a put and of a merged answer. */
  payload: string | null
  conflictId: string | null
  choice: ConflictChoice | null
  /** The revision that the writer knew, fixed when it is first sent. */
  baseRevision: number | null
  /** May have reached the service, so it never changes again. */
  attempted: boolean
  /**
   * Grows by one with each claim, repetitions included.
   */
  attempts: number
  /**
   * Null when there is no need to wait.
   */
  nextAttemptAt: CanonicalInstant | null
  transitionId: string
  createdAt: CanonicalInstant
}

export interface PlannedOp {
  teamItemId: string
  kind: OrganizerItemKind
  type: TeamOutboxOp["type"]
  payload?: string
  conflictId?: string
  choice?: ConflictChoice
  transitionId: string
}

interface OpRow {
  op_id: string
  position: number
  team_item_id: string
  kind: string
  type: TeamOutboxOp["type"]
  payload: string | null
  conflict_id: string | null
  choice: ConflictChoice | null
  base_revision: number | null
  attempted: number
  attempts: number
  next_attempt_at: string | null
  transition_id: string
  created_at: string
}

const fromRow = (row: OpRow): TeamOutboxOp => ({
  opId: row.op_id,
  position: row.position,
  teamItemId: row.team_item_id,
  kind: checkKind(row.kind),
  type: row.type,
  payload: row.payload,
  conflictId: row.conflict_id,
  choice: row.choice,
  baseRevision: row.base_revision,
  attempted: row.attempted === 1,
  attempts: row.attempts,
  nextAttemptAt: row.next_attempt_at,
  transitionId: row.transition_id,
  createdAt: row.created_at,
})

function checkPlan(op: PlannedOp): void {
  checkIds({ team_item_id: op.teamItemId, transition_id: op.transitionId })
  checkKind(op.kind)
  const answers = op.type === "resolve"
  if (!answers && (op.conflictId !== undefined || op.choice !== undefined)) {
    refuse("conflict_id y choice son solo de resolve")
  }
  if (answers && (!op.conflictId || !op.choice)) refuse("resolve necesita conflict_id y choice")
  // Only resolve can have a choice by now, as the check above refused it elsewhere. The comparison
  // then catches a missing payload and a needless one alike: a delete with a payload compares
  // false with true.
  const carriesContent = op.type === "put" || op.choice === "merged"
  if (carriesContent !== (op.payload !== undefined)) {
    refuse("payload solo en put y en resolve merged")
  }
  if (carriesContent) checkJson("payload", op.payload)
  if (!["put", "delete", "resolve"].includes(op.type)) refuse("tipo de operación inválido")
}

/**
 * Each item has at most one operation under way and one that follows it. Only the second can still
 * change, so edits made without a network become one request.
 */
export function createTeamOutboxRepository(context: RecordsContext) {
  const { db, uuid, now } = context
  const ops = teamTable<OpRow>(context, "team_outbox", "position")

  const list = async (tx?: SqlTransaction): Promise<TeamOutboxOp[]> =>
    (await ops.select({}, tx)).map(fromRow)
  const forItem = async (teamItemId: string, tx?: SqlTransaction): Promise<TeamOutboxOp[]> =>
    (await ops.select({ team_item_id: teamItemId }, tx)).map(fromRow)

  async function existing(opId: string, tx: SqlTransaction): Promise<TeamOutboxOp> {
    const row = await ops.first({ op_id: opId }, tx)
    if (!row) throw new OrganizerNotFoundError("team_outbox", opId)
    return fromRow(row)
  }

  return {
    list,
    forItem,

    upsertNext: (op: PlannedOp, tx?: SqlTransaction): Promise<TeamOutboxOp> =>
      withinTransaction(db, tx, async (tx) => {
        checkPlan(op)
        // The whole queue is read, not just this item's part, because a new position must follow
        // the last of all.
        const all = await list(tx)
        // An attempted operation is passed over, since the service may know it already; the new
        // one then queues up behind it.
        const next = all.find((one) => one.teamItemId === op.teamItemId && !one.attempted)
        const columns = {
          type: op.type,
          payload: op.payload ?? null,
          conflict_id: op.conflictId ?? null,
          choice: op.choice ?? null,
          transition_id: op.transitionId,
          // What was put off is another operation now.
          next_attempt_at: null,
        }
        // Keeps the id, the position and the creation time. A put that becomes a delete before it
        // is sent goes out as one delete in the put's place.
        if (next) {
          await ops.update({ op_id: next.opId }, columns, tx)
          return existing(next.opId, tx)
        }
        const op_id = uuid()
        // The list comes in order of position, so the last one counts: after 1, 2 and 5 comes 6,
        // and an empty queue starts at 1.
        await ops.insert(
          {
            ...columns,
            op_id,
            position: (all.at(-1)?.position ?? 0) + 1,
            team_item_id: op.teamItemId,
            kind: op.kind,
            created_at: now(),
          },
          tx,
        )
        return existing(op_id, tx)
      }),

    nextDue: async (at: CanonicalInstant, tx?: SqlTransaction): Promise<TeamOutboxOp | null> => {
      const all = await list(tx)
      const underWay = new Set(all.filter((op) => op.attempted).map((op) => op.teamItemId))
      // A follower waits until its item's attempted operation has left the queue, even while that
      // one is put off. If the first is to be repeated at 10:05, then at 10:00 neither is due, but
      // another item's operation can still go.
      const isDue = ({ attempted, teamItemId, nextAttemptAt }: TeamOutboxOp) =>
        (attempted || !underWay.has(teamItemId)) && (nextAttemptAt === null || nextAttemptAt <= at)
      return all.find(isDue) ?? null
    },

    claim: (
      opId: string,
      baseRevision: number | null,
      tx?: SqlTransaction,
    ): Promise<TeamOutboxOp> =>
      withinTransaction(db, tx, async (tx) => {
        if (baseRevision !== null && (!Number.isInteger(baseRevision) || baseRevision < 1)) {
          refuse("base_revision debe ser un entero positivo o null")
        }
        const op = await existing(opId, tx)
        // The operation itself is left out, so it can be claimed again for a repetition, while a
        // second one under way for the same item is refused.
        const others = (await forItem(op.teamItemId, tx)).filter((one) => one.opId !== opId)
        if (others.some(({ attempted }) => attempted)) {
          refuse("la copia ya tiene otra operación intentada")
        }
        // The first claim settles the base revision. Claimed with 4 and again with 6, it keeps 4,
        // so the repetition is the same request under the same id, and attempts goes from 1 to 2.
        await ops.update(
          { op_id: opId },
          {
            attempted: 1,
            attempts: op.attempts + 1,
            next_attempt_at: null,
            base_revision: op.attempted ? op.baseRevision : baseRevision,
          },
          tx,
        )
        return existing(opId, tx)
      }),

    reschedule: (opId: string, at: CanonicalInstant, tx?: SqlTransaction): Promise<void> =>
      withinTransaction(db, tx, async (tx) => {
        // Called just for its error on an unknown id.
        await existing(opId, tx)
        // The attempted mark stays, so an attempted operation still holds back its follower.
        await ops.update({ op_id: opId }, { next_attempt_at: at }, tx)
      }),

    remove: (opId: string, tx?: SqlTransaction) => ops.remove({ op_id: opId }, tx),

    /** True when no operation of that id is left. */
    removeUnattempted: (opId: string, tx?: SqlTransaction): Promise<boolean> =>
      withinTransaction(db, tx, async (tx) => {
        // The condition spares an operation that was claimed in the meantime. False therefore
        // means that it is still there, attempted, while an id that never existed gives true.
        await ops.remove({ op_id: opId, attempted: 0 }, tx)
        return (await ops.first({ op_id: opId }, tx)) === null
      }),

    /** Gives the dropped ones: the service may or may not have carried them out. */
    dropFrozenOlderThan: (olderThan: CanonicalInstant, tx?: SqlTransaction) =>
      withinTransaction(db, tx, async (tx): Promise<TeamOutboxOp[]> => {
        // Text in another form would still compare, but not in time order, and the wrong
        // operations could be dropped.
        if (!isCanonicalInstant(olderThan)) refuse("olderThan debe ser un instante canónico")
        // Age counts from creation, not from the last attempt, and one created exactly at the
        // limit stays. Operations that were never attempted stay at any age.
        const old = (await list(tx)).filter((op) => op.attempted && op.createdAt < olderThan)
        for (const { opId } of old) await ops.remove({ op_id: opId }, tx)
        return old
      }),
  }
}
