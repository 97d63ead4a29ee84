import { canonicalJson } from "@/core/digest"
import type { SqlTransaction } from "@/core/sqlite"
import {
  type CanonicalInstant,
  parseCanonicalInstant,
  toCanonicalInstant,
} from "@/organizer/data/scope"
import { isTeamOn, type TeamOutboxOp, type TeamRepositories } from "@/organizer/data/teamRecords"
import { applyTeamOpOutcome, reopen } from "./applyTeamOpOutcome"
import { classifyTeamOpResponse, type TeamOpOutcome } from "./model/answers"
import { buildTeamOpBody, retryDelay } from "./model/operation"
import type { TeamPassContext } from "./pass"
import { refreshTeamConflicts } from "./pullTeamChanges"

/** For so long the service recognises a repeated operation. */
const FROZEN_OP_MAX_AGE_MS = 480 * 3_600_000
/** Until something is offered again that the service refused without a reason we know. */
const REFUSED_DELAY_MS = 15 * 60_000
/** Nothing is put off for so long, unless by a clock that was ahead. */
const IMPOSSIBLE_DELAY_MS = 60 * 60_000

export interface PushResult {
  /** When the next operation may be sent again. */
  nextWake: CanonicalInstant | null
  /** Nobody is signed in as far as the service is concerned. */
  paused: boolean
}

const after = (instant: CanonicalInstant, ms: number): CanonicalInstant =>
  toCanonicalInstant(new Date(parseCanonicalInstant(instant).getTime() + ms))

/** Sends what is waiting, one after another, until something has to be repeated later. */
export async function pushTeamOutbox(pass: TeamPassContext): Promise<PushResult> {
  const { store, transport } = pass
  const { team } = store
  const ended = { nextWake: null, paused: false }
  for (;;) {
    const state = await team.state.read()
    if (!store.isCurrent() || !isTeamOn(state)) return ended
    const { transitionId, generation } = state
    const claimed = await team.whileActive(transitionId, async (tx) => {
      const dropped = await dropStaleOps(
        team,
        after(pass.now(), -FROZEN_OP_MAX_AGE_MS),
        transitionId,
        tx,
      )
      await bringForward(team, pass.now(), tx)
      const { op, reopened } = await claimNext(team, pass.now(), tx)
      return { op, changed: dropped || reopened }
    })
    if (!claimed.ok) return ended
    const { op, changed } = claimed.value
    // A conflict that waits for the user again must not look as if it were being resolved.
    if (changed) pass.onChanged()
    if (!op) return { ...ended, nextWake: await nextWake(team) }

    const outcome = outcomeOf(
      op,
      classifyTeamOpResponse(await transport.sendOp(buildTeamOpBody(op, generation))),
    )
    if (!store.isCurrent()) return ended
    if (outcome.kind === "pause") return { ...ended, paused: true }
    if (outcome.kind === "revoke") {
      await pass.onRevoke(outcome.reason)
      return ended
    }
    if (outcome.kind === "retry") {
      const at = after(pass.now(), retryDelay(op.attempts, pass.random()))
      await team.whileActive(transitionId, (tx) => team.outbox.reschedule(op.opId, at, tx))
      return { ...ended, nextWake: await nextWake(team) }
    }
    const applied = await team.whileActive(transitionId, async (tx) => {
      await applyTeamOpOutcome(team, op, outcome, tx)
      if (outcome.kind === "drop" || outcome.kind === "key_reuse") {
        await offerLater(team, op, after(pass.now(), REFUSED_DELAY_MS), tx)
      }
    })
    if (!applied.ok) return ended
    if (outcome.kind === "conflict") await refreshTeamConflicts(pass)
    pass.onChanged()
  }
}

/** Without its revision an accepted write couldn't be built on. */
function outcomeOf(op: TeamOutboxOp, outcome: TeamOpOutcome): TeamOpOutcome {
  const isUseless = outcome.kind === "ok" && outcome.revision === null && op.type !== "delete"
  return isUseless ? { kind: "retry" } : outcome
}

async function nextWake({ outbox }: TeamRepositories): Promise<CanonicalInstant | null> {
  const waiting = (await outbox.list()).flatMap(({ nextAttemptAt }) => nextAttemptAt ?? [])
  return waiting.sort()[0] ?? null
}

/** Forgotten, an edit would be planned and refused without end, and a withdrawal never happen. */
async function offerLater(
  { outbox }: TeamRepositories,
  { teamItemId, kind, type, payload, transitionId }: TeamOutboxOp,
  at: CanonicalInstant,
  tx: SqlTransaction,
): Promise<void> {
  if (type === "resolve" || (await outbox.forItem(teamItemId, tx)).length > 0) return
  const again = await outbox.upsertNext(
    { teamItemId, kind, type, transitionId, ...(payload !== null && { payload }) },
    tx,
  )
  await outbox.reschedule(again.opId, at, tx)
}

/** A dropped edit is found again by comparing; a withdrawal and an answer would be forgotten. */
async function dropStaleOps(
  team: TeamRepositories,
  olderThan: CanonicalInstant,
  transitionId: string,
  tx: SqlTransaction,
): Promise<boolean> {
  const dropped = await team.outbox.dropFrozenOlderThan(olderThan, tx)
  for (const op of dropped) {
    const { teamItemId, kind, type, payload, conflictId } = op
    if (conflictId) await reopen(team, await team.conflicts.get(conflictId, tx), tx)
    const [next] = await team.outbox.forItem(teamItemId, tx)
    if (type === "delete" && !next) {
      await team.outbox.upsertNext({ teamItemId, kind, type, transitionId }, tx)
    }
    if (type === "put" && payload && (!next || next.type === "put")) {
      const link = await team.links.getByTeamItem(teamItemId, tx)
      if (link?.revision !== null) continue
      // Only an attempted operation still tells that the service may hold the item.
      const again =
        next ??
        (await team.outbox.upsertNext({ teamItemId, kind, type, transitionId, payload }, tx))
      await team.outbox.claim(again.opId, null, tx)
    }
  }
  return dropped.length > 0
}

async function bringForward(
  { outbox }: TeamRepositories,
  now: CanonicalInstant,
  tx: SqlTransaction,
): Promise<void> {
  const latest = after(now, IMPOSSIBLE_DELAY_MS)
  for (const { opId, nextAttemptAt } of await outbox.list(tx)) {
    if (nextAttemptAt && nextAttemptAt > latest) await outbox.reschedule(opId, now, tx)
  }
}

async function claimNext(
  team: TeamRepositories,
  now: CanonicalInstant,
  tx: SqlTransaction,
): Promise<{ op: TeamOutboxOp | null; reopened: boolean }> {
  for (let reopened = false; ; reopened = true) {
    const op = await team.outbox.nextDue(now, tx)
    if (!op) return { op, reopened }
    const base = await baseRevisionFor(team, op, tx)
    if (base !== "outdated") return { op: await team.outbox.claim(op.opId, base, tx), reopened }
    await reopen(team, await team.conflicts.get(op.conflictId ?? "", tx), tx)
    await team.outbox.remove(op.opId, tx)
  }
}

/** Outdated: the copy has changed since the user answered, and the answer would overwrite that. */
async function baseRevisionFor(
  team: TeamRepositories,
  op: TeamOutboxOp,
  tx: SqlTransaction,
): Promise<number | null | "outdated"> {
  if (op.attempted) return op.baseRevision
  if (op.type === "put") {
    return (await team.links.getByTeamItem(op.teamItemId, tx))?.revision ?? null
  }
  if (op.type === "delete" || op.choice === "server") return null
  const copy = await team.cache.get(op.teamItemId, tx)
  const conflict = await team.conflicts.get(op.conflictId ?? "", tx)
  const isSeen = copy?.payload && conflict && isSameJson(copy.payload, conflict.serverPayload)
  return isSeen ? copy.revision : "outdated"
}

const isSameJson = (one: string, other: string) =>
  canonicalJson(JSON.parse(one)) === canonicalJson(JSON.parse(other))
