import { createQueue } from "@/core/queue"
import { OrganizerValidationError } from "@/organizer/data/scope"

/** Tells whether an area still exists, and fails when nobody can know. */
export type IsRoomCurrent = (roomId: string) => Promise<boolean>

/** Those of the cited areas that don't exist any more. */
export async function findMissingRooms(
  roomIds: readonly unknown[],
  isRoomCurrent?: IsRoomCurrent,
): Promise<Set<string>> {
  const missing = new Set<string>()
  for (const id of citedRooms(roomIds)) {
    if (!isRoomCurrent) throw new OrganizerValidationError("Áreas locales no disponibles")
    if (!(await isRoomCurrent(id))) missing.add(id)
  }
  return missing
}

function citedRooms(roomIds: readonly unknown[]): Set<string> {
  const cited = roomIds.filter((id) => id !== null)
  if (cited.some((id) => typeof id !== "string" || id === "")) {
    throw new OrganizerValidationError("room_id inválido en los datos locales")
  }
  return new Set(cited as string[])
}

/** Deleting an area and writing what cites one take turns: no item is left without its area. */
export const runRoomGuardedWrite = createQueue()
