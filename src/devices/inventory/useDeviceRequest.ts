import { useEffect } from "react"
import { useLocation, useNavigate } from "react-router"
import type { DeviceRecord } from "@/core/deviceApi"

/**
 * Does what another screen asked for, once the device is known: opens its dashboard, or gives it back
 * as the new one, whose card is to be shown.
 */
export function useDeviceRequest(
  devices: readonly DeviceRecord[],
  isRead: boolean,
  openDashboard: (device: DeviceRecord) => void,
): DeviceRecord | undefined {
  const navigate = useNavigate()
  const { pathname, state } = useLocation()
  const isNew = typeof state?.newDeviceId === "string"
  const wanted: unknown = state?.newDeviceId ?? state?.overviewDeviceId
  const device = devices.find(({ id, device_id }) => id === wanted || device_id === wanted)

  useEffect(() => {
    // The list read before the set-up doesn't hold the new device yet.
    if (typeof wanted !== "string" || !isRead || (isNew && !device)) return
    if (device && !isNew) openDashboard(device)
    navigate(pathname, { replace: true, state: null })
  }, [wanted, isNew, device, isRead, openDashboard, navigate, pathname])

  return isNew ? device : undefined
}
