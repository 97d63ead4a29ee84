import { ownerKeyOfUser, useAuthStore } from "@/core/session"
import { getAreasRepositories } from "@/places/runtime"
import { formerPlacesOf } from "./formerPlaces"

/** A device that its owner deleted has no area to come back to. */
export async function forgetDevicePlace(deviceKey: string): Promise<void> {
  const owner = ownerKeyOfUser(useAuthStore.getState().user)
  const repos = await getAreasRepositories()
  await repos?.rooms.unassignDevice(deviceKey)
  if (owner) formerPlacesOf(owner).forget([deviceKey])
}
