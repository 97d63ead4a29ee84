import { GREEN_ROOM } from "../ids"
import { remembered, type World } from "../memory"
import { rememberedForUser, type User } from "../people"

export interface TeamItem {
  item_id: string
  kind: "task" | "event" | "note"
  owner_user_id: string
  revision: number
  /** Its place among the tenant's changes. */
  seq: number
  deleted: boolean
  payload: object | null
}

export interface TeamConflict {
  conflict_id: string
  item_id: string
  incoming_payload: object
}

interface Team {
  enabled: boolean
  noticeVersion: string
  /** How many items a member may share. */
  quota: number
  items: Map<string, TeamItem>
  conflicts: Map<string, TeamConflict>
  lastSeq: number
  lastConflict: number
}

const teams = remembered(() => new Map<string, Team>())

export function teamOf(world: World, tenantId: string): Team {
  const all = teams(world)
  const known = all.get(tenantId) ?? {
    enabled: tenantId === GREEN_ROOM,
    noticeVersion: "1",
    quota: 500,
    items: new Map(),
    conflicts: new Map(),
    lastSeq: 0,
    lastConflict: 0,
  }
  all.set(tenantId, known)
  return known
}

/** The generation rises with each new consent. */
export const consentOf = rememberedForUser(() => ({ active: false, generation: 0 }))

/** First answers, by idempotency key. */
export const answersOf = rememberedForUser(
  () => new Map<string, { request: string; status: number; body: object }>(),
)

/** A conflict never changes: whoever answered an older one would answer something unseen. */
export function openConflict(team: Team, item_id: string, incoming_payload: object): string {
  team.lastConflict += 1
  const conflict_id = `conflict-${team.lastConflict}`
  team.conflicts.set(conflict_id, { conflict_id, item_id, incoming_payload })
  return conflict_id
}

export function change(team: Team, item: Omit<TeamItem, "revision" | "seq" | "deleted">): TeamItem {
  team.lastSeq += 1
  const changed = {
    ...item,
    revision: (team.items.get(item.item_id)?.revision ?? 0) + 1,
    seq: team.lastSeq,
    deleted: item.payload === null,
  }
  team.items.set(item.item_id, changed)
  if (changed.deleted) {
    for (const { conflict_id, item_id } of team.conflicts.values()) {
      if (item_id === item.item_id) team.conflicts.delete(conflict_id)
    }
  }
  return changed
}

/** Ends a member's consent and takes back what he shared. */
export function withdraw(world: World, user: User): void {
  consentOf(world, user).active = false
  const team = teamOf(world, user.tenant_id)
  for (const item of [...team.items.values()]) {
    if (item.owner_user_id === user.id && !item.deleted) change(team, { ...item, payload: null })
  }
}
