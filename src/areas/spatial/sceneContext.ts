import type { DeviceRecord } from "@/core/deviceApi"
import { sha256Hex } from "@/core/digest"
import { DEVICE_IO_CATALOG } from "@/devices/ioCatalog"
import type { RoomsRepository } from "@/places/database"
import { BINDABLE_OUTPUTS, type RoomObject } from "@/places/layout"
import type { SceneCatalogRef, SceneDeviceList } from "./model/sceneDocument"

export interface CatalogSource {
  userId: () => string | null
  rooms: () => Promise<Pick<RoomsRepository, "listRooms" | "quarantinedIds"> | null>
}

const WAIT_MS = 3000

/** Best effort: the editor opens without it too. */
export async function buildSceneCatalogRef(
  { userId, rooms }: CatalogSource,
  objectLists: readonly (readonly RoomObject[] | undefined)[],
): Promise<SceneCatalogRef | undefined> {
  const user = userId()
  if (!user) return undefined
  const digest = await sha256Hex(user).catch(() => null)
  if (!digest) return undefined
  const inUse = await withinTime(listAssetsInUse(rooms, objectLists))
  if (userId() !== user) return undefined
  return { v: 1, store: digest.slice(0, 32), ...(inUse && { inUse }) }
}

async function listAssetsInUse(
  rooms: CatalogSource["rooms"],
  objectLists: readonly (readonly RoomObject[] | undefined)[],
): Promise<string[] | undefined> {
  const repository = await rooms()
  if (!repository) return undefined
  const areas = await repository.listRooms()
  // The objects of an area that can't be read may use anything.
  if (repository.quarantinedIds().length > 0) return undefined
  const lists = [...areas.map(({ layout }) => layout.objects), ...objectLists]
  return [...new Set(lists.flatMap((objects) => objects ?? []).map(({ refId }) => refId))].sort()
}

async function withinTime<Value>(work: Promise<Value>): Promise<Value | undefined> {
  let timer: ReturnType<typeof setTimeout> | undefined
  const timeout = new Promise<undefined>((resolve) => {
    timer = setTimeout(() => resolve(undefined), WAIT_MS)
  })
  const settled = await Promise.race([work.catch(() => undefined), timeout])
  clearTimeout(timer)
  return settled
}

export function buildSceneDeviceList(devices: readonly DeviceRecord[]): SceneDeviceList {
  const items = new Map<string, SceneDeviceList["items"][number]>()
  for (const { id, name, dashboard_id } of devices) {
    if (!id?.trim() || items.has(id)) continue
    const offered = DEVICE_IO_CATALOG.get(dashboard_id ?? "")?.ao.map(({ key }) => key) ?? []
    const outputs = BINDABLE_OUTPUTS.filter((output) => offered.includes(output))
    if (outputs.length > 0) items.set(id, { deviceId: id, name, outputs })
  }
  return { v: 1, items: [...items.values()] }
}
