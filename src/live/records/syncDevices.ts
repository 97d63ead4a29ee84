import { type DeviceList, type DeviceRecord, deviceKey } from "@/core/deviceApi"
import type { AreasRepositories } from "@/places/runtime"
import type { FormerPlaces } from "./formerPlaces"

export type DeviceRepositories = Pick<AreasRepositories, "rooms" | "devices">

export type LocalDevice = DeviceRecord & { room_id: string | null }

const COMPARED_FIELDS = [
  "id",
  "name",
  "status",
  "dashboard_id",
  "device_type",
  "driver_type",
  "mqtt_client_id",
  "has_critical_alert",
] as const

async function storeChangedRecords(
  { devices }: DeviceRepositories,
  remote: Map<string, DeviceRecord>,
): Promise<void> {
  const cached = new Map(
    (await devices.getMany([...remote.keys()])).map((entry) => [entry.uuid, entry.meta]),
  )
  const changed = [...remote].filter(([key, device]) => {
    const known = cached.get(key)
    return !known || COMPARED_FIELDS.some((field) => known[field] !== device[field])
  })
  if (changed.length === 0) return
  await devices.upsertManyMeta(
    changed.map(([uuid, device]) => ({ uuid, name: device.name, meta: device })),
  )
}

/** Brings the device cache and the placements in areas in line with the tenant's device list. */
export async function syncDevices(
  repos: DeviceRepositories,
  list: DeviceList,
  formerPlaces: FormerPlaces,
): Promise<void> {
  const { rooms, devices } = repos
  const remote = new Map(list.devices.map((device) => [deviceKey(device), device]))
  const known = (await devices.listAll()).filter((entry) => entry.meta.device_id)
  const knownKeys = new Map(known.map((entry) => [entry.meta.device_id, entry.uuid]))
  const messagingIds = new Map(
    (await rooms.listDeviceIdentityAliases()).map((alias) => [
      alias.backendUuid,
      alias.mqttDeviceId,
    ]),
  )

  await storeChangedRecords(repos, remote)
  await rooms.rememberDeviceIdentityAliases([
    ...known.map((entry) => ({ mqttDeviceId: entry.meta.device_id, backendUuid: entry.uuid })),
    ...[...remote]
      .filter(([, device]) => device.id?.trim())
      .map(([key, device]) => ({ mqttDeviceId: device.device_id, backendUuid: key })),
  ])

  const currentKeys = new Map<string, string>()
  for (const [key, device] of remote) {
    for (const former of [device.device_id, knownKeys.get(device.device_id)]) {
      if (former && former !== key) currentKeys.set(former, key)
    }
  }
  const keysByMessagingId = new Map([...remote].map(([key, device]) => [device.device_id, key]))

  const placements = await rooms.listPlacements()
  const placed = new Set(placements.map((placement) => placement.deviceKey))
  for (const { deviceKey: id, roomId } of placements) {
    if (remote.has(id)) continue
    const target = currentKeys.get(id) ?? keysByMessagingId.get(messagingIds.get(id) ?? "")
    // A device is in one area at most: the place already given to its present key stays.
    if (target && !placed.has(target)) {
      await rooms.replaceDeviceReference(id, target)
      placed.add(target)
    }
    if (!target) {
      if (!list.isWhole) continue
      formerPlaces.remember({ roomId, ids: [id, messagingIds.get(id) ?? id] })
    }
    await devices.removeDeviceEverywhere(id)
  }
  await restoreFormerPlaces(repos, remote, formerPlaces)
  if (!list.isWhole) return
  for (const entry of await devices.listAll()) {
    if (!remote.has(entry.uuid)) await devices.removeDeviceEverywhere(entry.uuid)
  }
}

async function restoreFormerPlaces(
  { rooms }: DeviceRepositories,
  remote: ReadonlyMap<string, DeviceRecord>,
  formerPlaces: FormerPlaces,
): Promise<void> {
  for (const { roomId, ids } of formerPlaces.list()) {
    const returned = [...remote].find(
      ([key, { device_id }]) => ids.includes(key) || ids.includes(device_id),
    )
    if (!returned) continue
    await rooms.restorePlacement({ roomId, deviceKey: returned[0] })
    formerPlaces.forget(ids)
  }
}

export async function readLocalDevices({
  rooms,
  devices,
}: DeviceRepositories): Promise<LocalDevice[]> {
  const entries = await devices.listAll()
  const placements = await rooms.listPlacements()
  const roomOf = new Map(placements.map(({ deviceKey, roomId }) => [deviceKey, roomId]))
  return entries.map(({ uuid, meta }) => ({ ...meta, room_id: roomOf.get(uuid) ?? null }))
}
