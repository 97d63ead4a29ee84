import { deviceKey } from "@/core/deviceApi"
import type { LocalDevice } from "@/live/records"
import type { DeviceView } from "@/live/views"

/** One card per device linked to the area, also where nothing live is known of it. */
export function areaDeviceViews(
  devices: readonly LocalDevice[],
  views: readonly DeviceView[],
  roomId: string,
): DeviceView[] {
  const byUuid = new Map(views.map((view) => [view.uuid, view]))
  return devices
    .filter((device) => device.room_id === roomId)
    .sort((a, b) => a.name.localeCompare(b.name))
    .map((device) => {
      const uuid = deviceKey(device)
      return (
        byUuid.get(uuid) ?? {
          device,
          uuid,
          values: {},
          lastAt: null,
          detected: false,
          sensorsFresh: false,
          agoMs: null,
          roomId,
          roomName: null,
        }
      )
    })
}
