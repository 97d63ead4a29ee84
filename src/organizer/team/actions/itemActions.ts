import { canonicalJson } from "@/core/digest"
import type { SqlTransaction } from "@/core/sqlite"
import type { OrganizerItemRef } from "@/organizer/data/records"
import {
  canonicalDigest,
  OrganizerNotFoundError,
  OrganizerValidationError,
} from "@/organizer/data/scope"
import type { OrganizerStore } from "@/organizer/data/store"
import type { ConflictChoice, TeamCacheEntry, TeamLink } from "@/organizer/data/teamRecords"
import {
  createFromPayload,
  parseTeamPayload,
  readLocalPayload,
  type TeamPayload,
  writeLocalPayload,
} from "@/organizer/team/sync"
import { readConflict, type TeamConflictView } from "./overview"

/** One transaction, which is undone when sharing has stopped meanwhile. */
export interface TeamWork {
  store: OrganizerStore
  tx: SqlTransaction
  transitionId: string
}

const refuse = (message: string): never => {
  throw new OrganizerValidationError(message)
}

const itemOf = ({ kind, localId }: TeamLink): OrganizerItemRef => ({ kind, id: localId })

async function localPayload({ store, tx }: TeamWork, item: OrganizerItemRef) {
  const payload = await readLocalPayload(store, item, tx)
  if (!payload) throw new OrganizerNotFoundError(item.kind, item.id)
  return payload
}

/** The next pass finds the new link and sends the item. */
export async function share(work: TeamWork, item: OrganizerItemRef): Promise<void> {
  await localPayload(work, item)
  await work.store.team.links.share(item.kind, item.id, work.tx)
}

export async function unshare(work: TeamWork, { kind, id }: OrganizerItemRef): Promise<void> {
  const link = await work.store.team.links.get(kind, id, work.tx)
  if (link) await withdraw(work, link)
}

async function withdraw({ store, tx, transitionId }: TeamWork, link: TeamLink): Promise<void> {
  const { outbox, links, conflicts } = store.team
  const { teamItemId, kind, revision } = link
  await links.remove(teamItemId, tx)
  await conflicts.removeForItem(teamItemId, tx)
  const ops = await outbox.forItem(teamItemId, tx)
  if (revision !== null || ops.some(({ attempted }) => attempted)) {
    await outbox.upsertNext({ teamItemId, kind, type: "delete", transitionId }, tx)
  } else {
    for (const { opId } of ops) await outbox.remove(opId, tx)
  }
}

export async function removeCopy(work: TeamWork, teamItemId: string): Promise<void> {
  const { store, tx, transitionId } = work
  const copy = await store.team.cache.get(teamItemId, tx)
  if (!copy || copy.deleted) throw new OrganizerNotFoundError("team_cache", teamItemId)
  if (copy.ownerUserId !== store.scope.principalId) {
    refuse("solo el dueño puede quitar una copia de Team")
  }
  const link = await store.team.links.getByTeamItem(teamItemId, tx)
  if (link) return withdraw(work, link)
  const { kind } = copy
  await store.team.outbox.upsertNext({ teamItemId, kind, type: "delete", transitionId }, tx)
}

async function teamVersion({ store, tx }: TeamWork, teamItemId: string) {
  const copy = await store.team.cache.get(teamItemId, tx)
  const payload = copy && parseTeamPayload(copy.kind, copy.payload)
  return payload ? { copy, payload } : refuse("no hay una versión de Team que traer")
}

/** Makes an item of this device from the user's own copy, and keeps both in step. */
export async function adopt(work: TeamWork, teamItemId: string): Promise<void> {
  const { store, tx } = work
  const { copy, payload } = await teamVersion(work, teamItemId)
  const { kind, revision, ownerUserId } = copy
  if (ownerUserId !== store.scope.principalId) {
    refuse("solo el dueño puede traer su copia y seguir sincronizándola")
  }
  if (await store.team.links.getByTeamItem(teamItemId, tx)) refuse("la copia ya está enlazada")
  const localId = await createFromPayload(store, payload, tx)
  const syncedHash = await canonicalDigest(await localPayload(work, { kind, id: localId }))
  await store.team.links.adopt({ kind, localId, teamItemId, revision, syncedHash }, tx)
}

/** Takes the team's version over; what was written here since the last exchange is never lost. */
export async function bring(work: TeamWork, teamItemId: string): Promise<void> {
  const { store, tx } = work
  const { links } = store.team
  const link = await links.getByTeamItem(teamItemId, tx)
  if (!link) throw new OrganizerNotFoundError("team_link", teamItemId)
  const { copy, payload } = await teamVersion(work, teamItemId)
  const written = await canonicalDigest(await localPayload(work, itemOf(link)))
  if (written !== link.syncedHash) {
    // Sent on its old revision, the item meets the team's version in a conflict, which offers the merge.
    const { revision, syncedHash } = link
    if (revision && syncedHash) {
      // The team's version that the user chose hasn't been taken over, whichever revision was known.
      const base = Math.max(1, Math.min(revision, copy.revision - 1))
      await links.confirm(teamItemId, base, syncedHash, tx)
    }
    return
  }
  const brought = await writeLocalPayload(store, itemOf(link), payload, tx)
  await links.confirm(teamItemId, copy.revision, await canonicalDigest(brought), tx)
  await dropUnsentPut(store, copy, tx)
}

async function dropUnsentPut(
  { team }: OrganizerStore,
  { teamItemId }: TeamCacheEntry,
  tx: SqlTransaction,
) {
  for (const { opId, type } of await team.outbox.forItem(teamItemId, tx)) {
    if (type === "put") await team.outbox.removeUnattempted(opId, tx)
  }
}

/** `seen` is the conflict as it was shown: an answer to an older version isn't taken. */
export async function resolve(
  work: TeamWork,
  seen: Pick<TeamConflictView, "conflictId" | "revision">,
  choice: ConflictChoice,
  merged?: TeamPayload,
): Promise<void> {
  const { store, tx, transitionId } = work
  const { conflicts, outbox } = store.team
  const conflict = await conflicts.get(seen.conflictId, tx)
  if (!conflict) throw new OrganizerNotFoundError("team_conflict", seen.conflictId)
  if (conflict.state === "resolving") refuse("el conflicto ya se está resolviendo")
  const now = await readConflict(store, conflict, tx)
  const { link, copy, view } = now
  const { teamItemId, kind } = view
  const waiting = await outbox.forItem(teamItemId, tx)
  // In the outbox the answer would take the place of a withdrawal.
  if (!kind || waiting.some(({ type }) => type === "delete")) {
    throw new OrganizerNotFoundError("team_link", teamItemId)
  }
  if (view.revision !== seen.revision) refuse("la versión de Team ha cambiado")
  for (const { attempted, conflictId } of waiting) {
    // This answer takes the place of that one, which the service will never hear.
    const replaced = !attempted && conflictId && (await conflicts.get(conflictId, tx))
    if (replaced) await conflicts.setState(replaced.conflictId, "open", tx)
  }

  let content: TeamPayload | null = null
  if (choice === "merged") {
    const valid = merged ? parseTeamPayload(kind, canonicalJson(merged)) : null
    content = valid ?? refuse("la fusión no es un contenido válido")
    if (link) content = await writeLocalPayload(store, itemOf(link), content, tx)
  } else if (link) {
    // Without one, the conflict is another phone's, and this one has no such item.
    if (choice === "incoming") content = await keepThisDevicesVersion(work, link, now)
    else await leaveToTeam(work, link, now)
  }
  await outbox.upsertNext(
    {
      teamItemId,
      kind,
      type: "resolve",
      conflictId: conflict.conflictId,
      transitionId,
      ...(content ? { choice: "merged", payload: canonicalJson(content) } : { choice }),
    },
    tx,
  )
  // The answer is good for this version of the copy only.
  await conflicts.upsert(
    { ...conflict, serverPayload: copy?.payload ?? conflict.serverPayload },
    tx,
  )
  await conflicts.setState(conflict.conflictId, "resolving", tx)
}

type ReadConflict = Awaited<ReturnType<typeof readConflict>>

/** Gives the item's content where it isn't the refused version that the service already has. */
async function keepThisDevicesVersion(
  work: TeamWork,
  link: TeamLink,
  { view, refused, localHash, isEdited }: ReadConflict,
): Promise<TeamPayload | null> {
  if (isEdited) {
    return refused && (await canonicalDigest(refused)) === localHash ? null : view.incoming
  }
  // Another phone of the user wrote it, and this one hadn't changed the item.
  if (refused && localHash) await writeLocalPayload(work.store, itemOf(link), refused, work.tx)
  return null
}

/** The item stays as it is until the user brings the team's version. */
async function leaveToTeam(
  work: TeamWork,
  link: TeamLink,
  { copy, isEdited, localHash }: ReadConflict,
): Promise<void> {
  const { links } = work.store.team
  if (!localHash) throw new OrganizerNotFoundError(link.kind, link.localId)
  if (!isEdited) return
  if (link.revision === null) {
    const revision = copy?.revision ?? refuse("falta la revisión de Team de esa copia")
    await links.confirm(link.teamItemId, revision, localHash, work.tx)
  }
  await links.markDiverged(link.teamItemId, localHash, work.tx)
}
