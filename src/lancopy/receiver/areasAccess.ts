/*
 * Bundles the signed-in user's id, reads of the desktop's rooms and rows, and the calls that close
 * and reopen the areas; null from a read means no repositories, not an empty list.
 */
import { useAuthStore } from "@/core/session"
import { getAreasRepositories, giveAreasBack, withholdAreas } from "@/places/runtime"

/** What receiving a copy needs of the desktop's own areas. */
export const areasAccess = {
  userId: (): string | null => useAuthStore.getState().user?.id ?? null,
  rooms: async () => {
    const repositories = await getAreasRepositories()
    return (await repositories?.rooms.listRooms())?.map(({ id, name }) => ({ id, name })) ?? null
  },
  readRows: async () => (await getAreasRepositories())?.readRows() ?? null,
  close: withholdAreas,
  reopen: giveAreasBack,
}

export type AreasAccess = typeof areasAccess
