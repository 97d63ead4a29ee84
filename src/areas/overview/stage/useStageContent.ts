import { useMemo, useRef } from "react"
import type { LocalDevice } from "@/live/records"
import type { DeviceView } from "@/live/views"

/** The devices with their areas; the same list as before while only readings change. */
function usePlacedDevices(views: readonly DeviceView[]): readonly LocalDevice[] {
  const previous = useRef<{ views: readonly DeviceView[]; devices: readonly LocalDevice[] }>({
    views: [],
    devices: [],
  })
  const before = previous.current
  const isSame =
    before.views.length === views.length &&
    views.every(({ device, roomId }, index) => {
      const known = before.views[index]!
      return known.device === device && known.roomId === roomId
    })
  const devices = isSame
    ? before.devices
    : views.map(({ device, roomId }) => ({ ...device, room_id: roomId }))
  previous.current = { views, devices }
  return devices
}

/** What the stage shows of the devices, `current` being the one in front. */
export function useStageContent(views: readonly DeviceView[], current: number) {
  const devices = usePlacedDevices(views)
  const viewsByUuid = useMemo(() => new Map(views.map((view) => [view.uuid, view])), [views])
  const view = views[current]
  return {
    devices,
    viewsByUuid,
    linkedRoomId: view?.roomId ?? null,
    linkedDeviceName: view?.device.name ?? null,
  }
}
