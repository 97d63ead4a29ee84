import { canonicalJson } from "@/core/digest"
import type { SqlTransaction } from "@/core/sqlite"
import { canonicalDigest } from "@/organizer/data/scope"
import type { OrganizerStore } from "@/organizer/data/store"
import { isTeamOn, type TeamLink, type TeamOutboxOp } from "@/organizer/data/teamRecords"
import { readLocalPayload } from "./localItems"
import { parseTeamPayload } from "./model/payload"

type Change =
  | { type: "put"; payload: string }
  | { type: "delete" }
  /** The service never heard of the item. */
  | { type: "forget" }
  /** The same was written here and there. */
  | { type: "agree"; revision: number; hash: string }

/** Plans what the service must hear about the shared items; gives how much that is. */
export async function detectTeamChanges(store: OrganizerStore): Promise<number> {
  const { team } = store
  const state = await team.state.read()
  if (!isTeamOn(state)) return 0
  const changed: string[] = []
  const waiting = await team.outbox.list()
  for (const link of await team.links.list()) {
    const ops = waiting.filter(({ teamItemId }) => teamItemId === link.teamItemId)
    if (await changeOf(store, link, ops)) changed.push(link.teamItemId)
  }
  if (changed.length === 0) return 0

  // What was read so far may be half a restore that is undone again, in which all items look gone.
  const planned = await team.whileActive(state.transitionId, async (tx) => {
    let count = 0
    for (const teamItemId of changed) {
      const link = await team.links.getByTeamItem(teamItemId, tx)
      if (!link) continue
      const ops = await team.outbox.forItem(teamItemId, tx)
      const change = await changeOf(store, link, ops, tx)
      if (!change) continue
      await plan(store, link, ops, change, state.transitionId, tx)
      count += 1
    }
    return count
  })
  return planned.ok ? planned.value : 0
}

async function changeOf(
  store: OrganizerStore,
  link: TeamLink,
  ops: readonly TeamOutboxOp[],
  tx?: SqlTransaction,
): Promise<Change | null> {
  const { cache, conflicts } = store.team
  const { teamItemId, kind, localId } = link
  const payload = await readLocalPayload(store, { kind, id: localId }, tx)
  if (!payload) {
    if (link.revision === null && !ops.some(({ attempted }) => attempted)) return { type: "forget" }
    return ops.some(({ type }) => type === "delete") ? null : { type: "delete" }
  }
  if (link.unshareableReason) return null
  const hash = await canonicalDigest(payload)
  const { revision } = link
  if (revision !== null && hash === link.syncedHash && !link.diverged) {
    // Words that the user took back before they were sent must not reach the team.
    const isTakenBack = ops.some(({ type, attempted }) => type === "put" && !attempted)
    return isTakenBack ? { type: "agree", revision, hash } : null
  }
  if ((await conflicts.forItem(teamItemId, tx)).length > 0) return null

  const copy = await cache.get(teamItemId, tx)
  const theirs = copy && parseTeamPayload(kind, copy.payload)
  const isCurrent = copy && theirs && copy.revision >= (revision ?? 1)
  if (isCurrent && (await canonicalDigest(theirs)) === hash) {
    return { type: "agree", revision: copy.revision, hash }
  }
  if (link.diverged) return null
  const json = canonicalJson(payload)
  const latest = ops.at(-1)
  return latest?.type === "put" && latest.payload === json ? null : { type: "put", payload: json }
}

async function plan(
  { team }: OrganizerStore,
  { teamItemId, kind }: TeamLink,
  ops: readonly TeamOutboxOp[],
  change: Change,
  transitionId: string,
  tx: SqlTransaction,
): Promise<void> {
  if (change.type === "put" || change.type === "delete") {
    await team.outbox.upsertNext({ teamItemId, kind, transitionId, ...change }, tx)
    return
  }
  for (const { opId } of ops) {
    await team.outbox.removeUnattempted(opId, tx)
  }
  if (change.type === "forget") await team.links.remove(teamItemId, tx)
  else await team.links.confirm(teamItemId, change.revision, change.hash, tx)
}
