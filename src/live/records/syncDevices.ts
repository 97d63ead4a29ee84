import { type DeviceRecord, deviceKey } from "@/core/deviceApi"
import type { AreasRepositories } from "@/places/runtime"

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
  remoteDevices: DeviceRecord[],
): Promise<void> {
  const { rooms, devices } = repos
  const remote = new Map(remoteDevices.map((device) => [deviceKey(device), device]))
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

  const placed = new Set(await rooms.listAssignedDeviceIds())
  for (const id of [...placed]) {
    if (remote.has(id)) continue
    const target = currentKeys.get(id) ?? keysByMessagingId.get(messagingIds.get(id) ?? "")
    // A device is in one area at most: the place already given to its present key stays.
    if (target && !placed.has(target)) {
      await rooms.replaceDeviceReference(id, target)
      placed.add(target)
    }
    await devices.removeDeviceEverywhere(id)
  }
  for (const entry of await devices.listAll()) {
    if (!remote.has(entry.uuid)) await devices.removeDeviceEverywhere(entry.uuid)
  }
}

export async function readLocalDevices({
  rooms,
  devices,
}: DeviceRepositories): Promise<LocalDevice[]> {
  const entries = await devices.listAll()
  const roomOf = new Map<string, string>()
  for (const room of await rooms.listRooms()) {
    for (const key of await rooms.listRoomDevices(room.id)) roomOf.set(key, room.id)
  }
  return entries.map(({ uuid, meta }) => ({ ...meta, room_id: roomOf.get(uuid) ?? null }))
}
