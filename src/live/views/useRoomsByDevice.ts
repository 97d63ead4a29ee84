import { useMemo } from "react"
import { deviceKey } from "@/core/deviceApi"
import { useLocalDevices } from "@/live/records"
import { useLocalRoomNames } from "@/places/runtime"

/** The named area that each device is placed in, by device key. */
export function useRoomsByDevice() {
  const { devices } = useLocalDevices()
  const { rooms } = useLocalRoomNames()
  return useMemo(() => {
    const names = new Map(rooms.map((room) => [room.room_id, room.name]))
    return new Map(
      devices.flatMap((device) => {
        const name = device.room_id && names.get(device.room_id)
        return name ? [[deviceKey(device), { id: device.room_id as string, name }] as const] : []
      }),
    )
  }, [devices, rooms])
}
