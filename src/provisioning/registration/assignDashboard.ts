import { setDeviceDashboard } from "@/core/deviceApi"
import { getDeviceStatusByMac } from "./service"

/** The set-up knows the controller by its address, the service by its serial. */
export async function assignDashboard(mac: string, dashboardId: string): Promise<void> {
  const { serial, macAddress } = await getDeviceStatusByMac(mac)
  await setDeviceDashboard(serial ?? macAddress ?? mac, dashboardId)
}
