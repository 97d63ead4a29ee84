import { isTeamOn } from "@/organizer/data/teamRecords"
import { unlink } from "./applyTeamOpOutcome"
import { classifyTeamReadResponse, readChangesPage, readConflicts } from "./model/answers"
import type { PullResult, TeamPassContext } from "./pass"

/** Reads what has changed among the team's copies since the last time. */
export async function pullTeamChanges(pass: TeamPassContext): Promise<PullResult> {
  const { store, transport, onChanged } = pass
  const { team } = store
  let received = 0
  let startedOver = false
  for (;;) {
    const state = await team.state.read()
    if (!store.isCurrent() || !isTeamOn(state)) return "stale"
    const outcome = classifyTeamReadResponse(
      await transport.changes(state.generation, state.cursor),
    )
    if (!store.isCurrent()) return "stale"

    if (outcome.kind === "cursor_ahead") {
      // The service has lost its past, a restored backup for example.
      const cleared = await team.whileActive(state.transitionId, async (tx) => {
        await team.cache.clear(tx)
        await team.state.setCursor(0, tx)
      })
      if (!cleared.ok) return "stale"
      if (startedOver) return "retry"
      startedOver = true
      continue
    }
    if (outcome.kind !== "ok") return endedBy(pass, outcome)

    const page = readChangesPage(outcome.body)
    // More to come without getting on would never end.
    if (!page || (page.hasMore && page.cursor <= state.cursor)) return "retry"
    const kept = await team.whileActive(state.transitionId, async (tx) => {
      await team.cache.apply(page.entries, tx)
      // Otherwise an item whose copy is gone would still be shown as shared.
      for (const { deleted, teamItemId } of page.entries) {
        if (deleted) await unlink(team, teamItemId, tx)
      }
      await team.state.setCursor(page.cursor, tx)
    })
    if (!kept.ok) return "stale"
    received += page.entries.length
    if (!page.hasMore) break
  }
  if (received > 0) onChanged()
  return "done"
}

/** Takes over which conflicts the service still sees. */
export async function refreshTeamConflicts(pass: TeamPassContext): Promise<PullResult> {
  const { store, transport, onChanged } = pass
  const { team } = store
  const state = await team.state.read()
  if (!store.isCurrent() || !isTeamOn(state)) return "stale"
  const outcome = classifyTeamReadResponse(await transport.conflicts(state.generation))
  if (!store.isCurrent()) return "stale"
  if (outcome.kind !== "ok") return endedBy(pass, outcome)
  const listed = readConflicts(outcome.body)
  if (!listed) return "retry"

  const refreshed = await team.whileActive(state.transitionId, async (tx) => {
    const remote = new Map(listed.map((conflict) => [conflict.conflictId, conflict]))
    let changed = false
    for (const local of await team.conflicts.list(tx)) {
      const same = remote.get(local.conflictId)
      remote.delete(local.conflictId)
      if (!same) {
        await team.conflicts.remove(local.conflictId, tx)
      } else if (
        // What the user was shown when answering must stay to be compared with.
        local.state === "resolving" ||
        (same.teamItemId === local.teamItemId &&
          same.serverPayload === local.serverPayload &&
          same.incomingPayload === local.incomingPayload)
      ) {
        continue
      } else {
        await team.conflicts.upsert(same, tx)
      }
      changed = true
    }
    for (const added of remote.values()) await team.conflicts.upsert(added, tx)
    return changed || remote.size > 0
  })
  if (!refreshed.ok) return "stale"
  if (refreshed.value) onChanged()
  return "done"
}

async function endedBy(
  { onRevoke }: TeamPassContext,
  outcome: Exclude<ReturnType<typeof classifyTeamReadResponse>, { kind: "ok" }>,
): Promise<PullResult> {
  if (outcome.kind === "revoke") {
    await onRevoke(outcome.reason)
    return "revoked"
  }
  return outcome.kind === "pause" ? "paused" : "retry"
}
