import type { OrganizerItemRef } from "@/organizer/data/records"
import {
  canonicalDigest,
  OrganizerNotFoundError,
  OrganizerValidationError,
} from "@/organizer/data/scope"
import type { OrganizerStore } from "@/organizer/data/store"
import type { SharedItem } from "./model/shareText"

/** What would leave the organizer, and the digest by which the user's yes is tied to it. */
export interface AssistantSharePreview {
  items: SharedItem[]
  digest: string
}

export async function buildAssistantSharePreview(
  store: OrganizerStore,
  targets: readonly OrganizerItemRef[],
): Promise<AssistantSharePreview> {
  if (targets.length === 0) {
    throw new OrganizerValidationError("no hay nada seleccionado para compartir")
  }
  const items: SharedItem[] = []
  for (const target of targets) items.push(await readShared(store, target))
  return { items, digest: await canonicalDigest(items) }
}

export async function releaseSharedItems(
  { items, digest }: AssistantSharePreview,
  acknowledged: string,
): Promise<SharedItem[]> {
  if (acknowledged !== digest || (await canonicalDigest(items)) !== digest) {
    throw new OrganizerValidationError("el consentimiento no corresponde a la vista previa")
  }
  return items
}

async function readShared(
  store: OrganizerStore,
  { kind, id }: OrganizerItemRef,
): Promise<SharedItem> {
  switch (kind) {
    case "task": {
      const task = await store.tasks.get(id)
      if (!task) throw new OrganizerNotFoundError("tarea", id)
      return { kind, id, title: task.name, text: task.description, at: task.due_at }
    }
    case "event": {
      const event = await store.events.get(id)
      if (!event) throw new OrganizerNotFoundError("evento", id)
      return { kind, id, title: "", text: event.description, at: event.starts_at }
    }
    case "note": {
      const note = await store.notes.get(id)
      if (!note) throw new OrganizerNotFoundError("nota", id)
      return { kind, id, title: note.title ?? "", text: note.content }
    }
    default:
      throw new OrganizerValidationError("tipo de elemento no compartible")
  }
}
