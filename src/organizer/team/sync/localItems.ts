import type { SqlTransaction } from "@/core/sqlite"
import type { OrganizerItemRef } from "@/organizer/data/records"
import type { OrganizerStore } from "@/organizer/data/store"
import { eventPayload, notePayload, type TeamPayload, taskPayload } from "./model/payload"

/** What the item would share now; null when it is gone. */
export async function readLocalPayload(
  store: OrganizerStore,
  { kind, id }: OrganizerItemRef,
  tx?: SqlTransaction,
): Promise<TeamPayload | null> {
  if (kind === "task") {
    const task = await store.tasks.get(id, tx)
    return task && taskPayload(task)
  }
  if (kind === "note") {
    const note = await store.notes.get(id, tx)
    return note && notePayload(note)
  }
  const event = await store.events.get(id, tx)
  if (!event) return null
  const task = event.task_id && (await store.team.links.get("task", event.task_id, tx))
  return eventPayload(event, task ? task.teamItemId : null)
}

/** Gives what the item then would share, which is what it has to be compared with from now on. */
export async function writeLocalPayload(
  store: OrganizerStore,
  item: OrganizerItemRef,
  payload: TeamPayload,
  tx: SqlTransaction,
): Promise<TeamPayload> {
  if ("name" in payload) {
    await store.tasks.update(item.id, payload, tx)
  } else if ("starts_at" in payload) {
    // To which task it belongs is this device's own matter.
    const { task_item_id, ...event } = payload
    await store.events.update(item.id, event, tx)
  } else {
    await store.notes.update(item.id, payload, tx)
  }
  return (await readLocalPayload(store, item, tx)) as TeamPayload
}

/** Makes an item of this device from a copy, and gives its id. */
export async function createFromPayload(
  store: OrganizerStore,
  payload: TeamPayload,
  tx: SqlTransaction,
): Promise<string> {
  if ("name" in payload) return (await store.tasks.create(payload, tx)).id
  if ("content" in payload) return (await store.notes.create(payload, tx)).id
  const { task_item_id, ...event } = payload
  const task = task_item_id && (await store.team.links.getByTeamItem(task_item_id, tx))
  const task_id = task && task.kind === "task" ? task.localId : null
  return (await store.events.create({ ...event, task_id }, tx)).id
}
