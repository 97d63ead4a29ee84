import type { SqlTransaction } from "@/core/sqlite"
import { canonicalDigest } from "@/organizer/data/scope"
import type { TeamConflict, TeamOutboxOp, TeamRepositories } from "@/organizer/data/teamRecords"
import type { TeamOpOutcome } from "./model/answers"

/** All but those after which the operation stays as it is. */
export type SettledOutcome = Exclude<TeamOpOutcome, { kind: "retry" | "pause" | "revoke" }>

/** The service has answered for good: the operation goes, and what it was about is brought in line. */
export async function applyTeamOpOutcome(
  team: TeamRepositories,
  op: TeamOutboxOp,
  outcome: SettledOutcome,
  tx: SqlTransaction,
): Promise<void> {
  const { teamItemId } = op
  const conflict = op.conflictId === null ? null : await team.conflicts.get(op.conflictId, tx)
  await team.outbox.remove(op.opId, tx)

  switch (outcome.kind) {
    case "ok":
      if (op.type === "delete") return unlink(team, teamItemId, tx)
      if (conflict) await team.conflicts.remove(conflict.conflictId, tx)
      return confirmSent(team, teamItemId, outcome.revision, contentOf(op, conflict), tx)
    case "conflict":
      return openConflict(team, op, outcome.conflictId, conflict, tx)
    case "not_owner":
    case "item_deleted":
      return unlink(team, teamItemId, tx)
    case "unshareable":
      if (op.type === "delete") return team.links.remove(teamItemId, tx)
      if (await team.links.getByTeamItem(teamItemId, tx)) {
        await team.links.markUnshareable(teamItemId, outcome.reason, tx)
      }
      return reopen(team, conflict, tx)
    case "conflict_resolved":
      if (conflict) await team.conflicts.remove(conflict.conflictId, tx)
      return
    case "key_reuse":
    case "drop":
      return reopen(team, conflict, tx)
  }
}

export async function unlink(
  team: TeamRepositories,
  teamItemId: string,
  tx: SqlTransaction,
): Promise<void> {
  await team.links.remove(teamItemId, tx)
  await team.conflicts.removeForItem(teamItemId, tx)
}

export async function reopen(
  team: TeamRepositories,
  conflict: TeamConflict | null,
  tx: SqlTransaction,
): Promise<void> {
  if (conflict) await team.conflicts.setState(conflict.conflictId, "open", tx)
}

function contentOf(op: TeamOutboxOp, conflict: TeamConflict | null): string | null {
  return op.choice === "incoming" ? (conflict?.incomingPayload ?? null) : op.payload
}

async function confirmSent(
  team: TeamRepositories,
  teamItemId: string,
  revision: number | null,
  content: string | null,
  tx: SqlTransaction,
): Promise<void> {
  if (revision === null || content === null) return
  const copy = await team.cache.get(teamItemId, tx)
  if (copy && !copy.deleted && copy.revision < revision) {
    // A conflict shows this as the team's version, maybe long before the changes are read again.
    await team.cache.apply([{ ...copy, revision, payload: content }], tx)
  }
  const link = await team.links.getByTeamItem(teamItemId, tx)
  // The late answer to a repeated request may tell of a revision that has been overtaken.
  if (!link || (link.revision ?? 0) > revision) return
  await team.links.confirm(teamItemId, revision, await canonicalDigest(JSON.parse(content)), tx)
}

async function openConflict(
  team: TeamRepositories,
  op: TeamOutboxOp,
  conflictId: string,
  answered: TeamConflict | null,
  tx: SqlTransaction,
): Promise<void> {
  const { teamItemId } = op
  const copy = await team.cache.get(teamItemId, tx)
  const serverPayload = copy?.payload ?? "{}"
  const incomingPayload = contentOf(op, answered) ?? "{}"
  await team.conflicts.upsert({ conflictId, teamItemId, serverPayload, incomingPayload }, tx)
  // A newer edit would only raise a second conflict. It stays in the item, and the user decides on it.
  for (const later of await team.outbox.forItem(teamItemId, tx)) {
    if (later.type === "put") await team.outbox.removeUnattempted(later.opId, tx)
  }
}
