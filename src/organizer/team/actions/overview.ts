import type { SqlTransaction } from "@/core/sqlite"
import type { OrganizerItemKind, OrganizerItemRef } from "@/organizer/data/records"
import { canonicalDigest } from "@/organizer/data/scope"
import type { OrganizerStore } from "@/organizer/data/store"
import {
  isTeamOn,
  type TeamCacheEntry,
  type TeamConflict,
  type TeamLink,
  type TeamState,
} from "@/organizer/data/teamRecords"
import { parseTeamPayload, readLocalPayload, type TeamPayload } from "@/organizer/team/sync"

/** An item in the team, the user's own or another member's. */
export interface TeamCopy {
  teamItemId: string
  kind: OrganizerItemKind
  ownerUserId: string
  revision: number
  mine: boolean
  /** The item of this device that it belongs to. */
  localId: string | null
  payload: TeamPayload | null
  /** The team holds a version that this device's item lacks. */
  hasRemoteChanges: boolean
  /** Two versions of it wait for the user's choice. */
  inConflict: boolean
  /** Its withdrawal waits to be sent. */
  leaving: boolean
}

export interface TeamConflictView {
  conflictId: string
  teamItemId: string
  state: TeamConflict["state"]
  kind: OrganizerItemKind | null
  localId: string | null
  /** The copy's revision that `server` shows. */
  revision: number | null
  server: TeamPayload | null
  /** The user's version that the team lacks. */
  incoming: TeamPayload | null
  /** It stands on this device; otherwise another phone of the user wrote it. */
  isFromHere: boolean
}

export interface TeamOverview {
  state: TeamState | null
  links: TeamLink[]
  copies: TeamCopy[]
  conflicts: TeamConflictView[]
  pendingOps: number
  /** The copies that the service hasn't been told the latest about. */
  waiting: string[]
}

export const EMPTY_TEAM_OVERVIEW: TeamOverview = {
  state: null,
  links: [],
  copies: [],
  conflicts: [],
  pendingOps: 0,
  waiting: [],
}

export async function loadTeamOverview(store: OrganizerStore): Promise<TeamOverview> {
  const { team, scope } = store
  const state = await team.state.read()
  if (!state) return EMPTY_TEAM_OVERVIEW
  const links = await team.links.list()
  const linkOf = new Map(links.map((link) => [link.teamItemId, link]))
  const ops = await team.outbox.list()
  const leaving = new Set(ops.flatMap((op) => (op.type === "delete" ? op.teamItemId : [])))
  const conflicts: TeamConflictView[] = []
  for (const conflict of await team.conflicts.list()) {
    // Nothing is left to decide about a copy that is being withdrawn.
    if (leaving.has(conflict.teamItemId)) continue
    conflicts.push((await readConflict(store, conflict)).view)
  }
  const disputed = new Set(conflicts.map(({ teamItemId }) => teamItemId))
  return {
    state,
    links,
    copies: (await team.cache.list())
      .filter(({ deleted }) => !deleted)
      .map((entry) => ({
        ...copyOf(entry, linkOf.get(entry.teamItemId), scope.principalId),
        inConflict: disputed.has(entry.teamItemId),
        leaving: leaving.has(entry.teamItemId),
      })),
    conflicts,
    pendingOps: ops.length,
    waiting: ops.map(({ teamItemId }) => teamItemId),
  }
}

function copyOf(
  entry: TeamCacheEntry,
  link: TeamLink | undefined,
  userId: string,
): Omit<TeamCopy, "inConflict" | "leaving"> {
  const { teamItemId, kind, ownerUserId, revision, payload } = entry
  const known = link?.revision ?? null
  return {
    teamItemId,
    kind,
    ownerUserId,
    revision,
    mine: ownerUserId === userId,
    localId: link?.localId ?? null,
    payload: parseTeamPayload(kind, payload),
    hasRemoteChanges: known !== null && (revision > known || link?.diverged === true),
  }
}

/** The two sides of a conflict as they are now, and what this device's item holds. */
export async function readConflict(
  store: OrganizerStore,
  conflict: TeamConflict,
  tx?: SqlTransaction,
) {
  const { conflictId, teamItemId, state } = conflict
  const link = await store.team.links.getByTeamItem(teamItemId, tx)
  const copy = await store.team.cache.get(teamItemId, tx)
  const kind = link?.kind ?? copy?.kind ?? null
  const local = link && (await readLocalPayload(store, { kind: link.kind, id: link.localId }, tx))
  const localHash = local && (await canonicalDigest(local))
  const refused = kind && parseTeamPayload(kind, conflict.incomingPayload)
  // The refused version may be another phone's, or older than what was written here since.
  const isEdited = localHash !== null && (link?.diverged === true || localHash !== link?.syncedHash)
  const view: TeamConflictView = {
    conflictId,
    teamItemId,
    state,
    kind,
    localId: link?.localId ?? null,
    revision: copy?.revision ?? null,
    server: kind && parseTeamPayload(kind, copy?.payload ?? conflict.serverPayload),
    incoming: isEdited ? local : refused,
    isFromHere: isEdited,
  }
  return { view, link, copy, localHash, isEdited, refused }
}

export const isTeamActive = ({ state }: TeamOverview): boolean => isTeamOn(state)

export type TeamItemStatus =
  "not_shared" | "unshareable" | "conflict" | "diverged" | "remote_changes" | "pending" | "synced"

export function teamItemStatus(
  { links, conflicts, copies, waiting }: TeamOverview,
  { kind, id }: OrganizerItemRef,
): TeamItemStatus {
  const link = links.find((one) => one.kind === kind && one.localId === id)
  if (!link) return "not_shared"
  const isSame = ({ teamItemId }: { teamItemId: string }) => teamItemId === link.teamItemId
  if (link.unshareableReason) return "unshareable"
  if (conflicts.some(isSame)) return "conflict"
  if (link.diverged) return "diverged"
  if (copies.find(isSame)?.hasRemoteChanges) return "remote_changes"
  const isWaiting = link.revision === null || waiting.includes(link.teamItemId)
  return isWaiting ? "pending" : "synced"
}
