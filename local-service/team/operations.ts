/*
 * Applies a put, delete or resolve to the tenant's team and turns the outcome into an HTTP-like
 * answer. carryOut checks in a fixed order: ownership, deletion, existence, kind, payload, open
 * conflict, revision and finally quota. Writes go through change and openConflict, which also
 * advance the team's counters.
 */
import type { World } from "../memory"
import type { User } from "../people"
import { isContentOf } from "./payloads"
import { change, openConflict, type TeamItem, teamOf } from "./shared"

export interface Operation {
  op_id: string
  generation: number
  type: "put" | "delete" | "resolve"
  item_id: string
  kind: TeamItem["kind"]
  base_revision: number | null
  payload?: object
  conflict_id?: string
  choice?: "server" | "incoming" | "merged"
}

interface Answer {
  status: 200 | 403 | 409 | 422
  body: object
}

const refused = (status: Answer["status"], code: string, more?: object): Answer => ({
  status,
  body: { detail: { code, ...more } },
})

const accepted = ({ revision }: TeamItem): Answer => ({ status: 200, body: { revision } })

export function carryOut(world: World, user: User, operation: Operation): Answer {
  const team = teamOf(world, user.tenant_id)
  const { type, item_id, kind, base_revision, payload, conflict_id = "", choice } = operation
  const item = team.items.get(item_id)
  if (item && item.owner_user_id !== user.id) return refused(403, "not_owner")

  // Needs no matching base_revision, and repeating it still answers 200. The null payload makes
  // change mark the item deleted and drop its conflicts.
  if (type === "delete") {
    if (item && !item.deleted) change(team, { ...item, payload: null })
    return { status: 200, body: {} }
  }
  // An unknown item can only come into being by a put whose base_revision is null.
  if (item ? item.deleted : type === "resolve" || base_revision !== null) {
    return refused(409, "item_deleted")
  }
  if (item && item.kind !== kind) return refused(422, "kind_mismatch")
  const carriesContent = type === "put" || choice === "merged"
  if (carriesContent && !isContentOf(kind, payload)) return refused(422, "invalid_payload")

  const conflict = team.conflicts.get(conflict_id)
  if (type === "resolve" && !conflict) return refused(409, "conflict_resolved")
  const content = payload ?? conflict?.incoming_payload ?? {}
  if (item && choice === "server") {
    team.conflicts.delete(conflict_id)
    return accepted(item)
  }
  // With the item at revision 3 and base_revision 2, nothing is overwritten: the content is kept
  // under a new conflict id, replacing the conflict just answered.
  if (item && item.revision !== base_revision) {
    team.conflicts.delete(conflict_id)
    return refused(409, "conflict", { conflict_id: openConflict(team, item_id, content) })
  }
  const shared = [...team.items.values()].filter(
    ({ owner_user_id, deleted }) => owner_user_id === user.id && !deleted,
  )
  // Only new items count against the quota, so a member at the limit can still update.
  if (!item && shared.length >= team.quota) return refused(422, "quota_exceeded")
  team.conflicts.delete(conflict_id)
  return accepted(change(team, { item_id, kind, owner_user_id: user.id, payload: content }))
}
