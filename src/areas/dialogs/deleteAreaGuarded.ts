import { runRoomGuardedWrite } from "@/organizer/data/database"

interface CitingItems {
  list(filter: { room_id: string }): Promise<readonly unknown[]>
}

/** As much of an open organizer as tells what cites an area. */
interface OrganizerAreaItems {
  tasks: CitingItems
  events: CitingItems
}

export class AreaHasLinkedItemsError extends Error {
  override readonly name = "AreaHasLinkedItemsError"

  constructor() {
    super("El Área tiene tareas o eventos vinculados")
  }
}

interface DeleteAreaDeps {
  deleteRoom: (roomId: string) => Promise<unknown>
  getOrganizer: () => Promise<OrganizerAreaItems | null>
}

/** Checks and deletes in the organizer's own chain: no task can slip in between. */
export function deleteAreaGuarded(
  roomId: string,
  { deleteRoom, getOrganizer }: DeleteAreaDeps,
): Promise<void> {
  return runRoomGuardedWrite(async () => {
    const organizer = await getOrganizer()
    if (!organizer) throw new Error("Organizer local no disponible")
    const linked = await Promise.all([
      organizer.tasks.list({ room_id: roomId }),
      organizer.events.list({ room_id: roomId }),
    ])
    if (linked.some((items) => items.length > 0)) throw new AreaHasLinkedItemsError()
    await deleteRoom(roomId)
  })
}
