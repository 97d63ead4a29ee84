/*
 * Acts on a device id left in the router state: it waits for the device list, then opens the
 * match.
 */
import { useEffect } from "react"
import { useLocation, useNavigate } from "react-router"
import type { DeviceRecord } from "@/core/deviceApi"

/** Opens the dashboard that another screen asked for, once the devices are known. */
export function useDashboardRequest(
  devices: readonly DeviceRecord[],
  isRead: boolean,
  openDashboard: (device: DeviceRecord) => void,
): void {
  const navigate = useNavigate()
  const { pathname, state } = useLocation()
  const wanted: unknown = state?.overviewDeviceId

  useEffect(() => {
    if (typeof wanted !== "string" || !isRead) return
    const device = devices.find(({ id, device_id }) => id === wanted || device_id === wanted)
    if (device) openDashboard(device)
    // Clears the request even when no device matched, so that a later change of the list doesn't
    // open the dashboard again.
    navigate(pathname, { replace: true, state: null })
  }, [wanted, isRead, devices, openDashboard, navigate, pathname])
}
