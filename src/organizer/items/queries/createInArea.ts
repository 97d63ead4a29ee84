import { runRoomGuardedWrite } from "@/organizer/data/database"
import { OrganizerAreaMissingError, OrganizerValidationError } from "@/organizer/data/scope"
import { getAreasRepositories } from "@/places/runtime"

/** An area can't be deleted between the look for it and the new item that cites it. */
export async function createInArea<Item>(
  roomId: string | null | undefined,
  create: () => Promise<Item>,
): Promise<Item> {
  if (!roomId) return create()
  return runRoomGuardedWrite(async () => {
    await ensureRoomExists(roomId)
    return create()
  })
}

async function ensureRoomExists(roomId: string): Promise<void> {
  const areas = await getAreasRepositories()
  if (!areas) throw new OrganizerValidationError("Áreas locales no disponibles")
  if (!(await areas.rooms.getRoom(roomId))) throw new OrganizerAreaMissingError()
}
