import type { DeviceRecord } from "@/core/deviceApi"

const NO_AREA = "__sin_area__"

export interface HistoryDevice {
  key: string
  record: DeviceRecord
}

export interface HistoryAreaGroup<Icon = unknown> {
  id: string
  /** Null for the devices that have no area. */
  name: string | null
  icon: Icon | null
  devices: HistoryDevice[]
}

interface Area<Icon> {
  room_id: string
  name: string
  icon: Icon | null
}

type PlacedDevice = DeviceRecord & { room_id: string | null }

const historyDeviceKey = ({ id }: Pick<DeviceRecord, "id">) => id?.trim() ?? ""

export function groupDevicesByArea<Icon>(
  areas: readonly Area<Icon>[],
  devices: readonly PlacedDevice[],
  nameOfRest: string | null = null,
): HistoryAreaGroup<Icon>[] {
  const known = devices.flatMap((record) => {
    const key = historyDeviceKey(record)
    return key ? [{ key, record }] : []
  })
  const areaIds = new Set<string | null>(areas.map(({ room_id }) => room_id))
  return [
    ...areas.map(({ room_id, name, icon }) => ({
      id: room_id,
      name,
      icon,
      devices: known.filter(({ record }) => record.room_id === room_id),
    })),
    {
      id: NO_AREA,
      name: nameOfRest,
      icon: null,
      devices: known.filter(({ record }) => !areaIds.has(record.room_id)),
    },
  ].filter((group) => group.devices.length > 0)
}
