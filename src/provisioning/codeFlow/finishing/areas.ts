/*
 * Lists the rooms as choices and puts a claimed device into one of them. The guard runs after each
 * wait, so a stale step stops before its next call.
 */
import { getAreasRepositories } from "@/places/runtime"
import type { SceneOption } from "@/provisioning/targetLink"
import type { ClaimedDevice } from "../model/claimStatus"
import { findClaimedDevice } from "./device"
import type { OperationGuard } from "./guard"

export async function listAreaChoices(): Promise<SceneOption[]> {
  const repositories = await getAreasRepositories()
  const rooms = (await repositories?.rooms.listRooms()) ?? []
  return rooms.map(({ id, name }) => ({ id, label: name }))
}

export async function assignClaimedDeviceToArea(
  device: ClaimedDevice,
  areaId: string | null,
  guard: OperationGuard,
): Promise<void> {
  guard()
  if (areaId === null) return
  const repositories = await getAreasRepositories()
  guard()
  if (!repositories) throw new Error("AREAS_REPOSITORY_UNAVAILABLE")
  const { rooms } = repositories
  const area = await rooms.getRoom(areaId)
  guard()
  if (!area) throw new Error("AREA_NOT_FOUND")
  // The record's own id is preferred; the claim's id stands in when the record has an empty one.
  const id = (await findClaimedDevice(device)).id || device.deviceId
  guard()
  await rooms.assignDevice(areaId, id)
  guard()
  const placed = await rooms.listRoomDevices(areaId)
  guard()
  // Success is judged by reading the room back, not by the assignment call having returned.
  if (!placed.includes(id)) throw new Error("AREA_ASSIGNMENT_NOT_CONFIRMED")
}
