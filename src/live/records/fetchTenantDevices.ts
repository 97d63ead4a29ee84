import { type DeviceRecord, deviceKey } from "@/core/deviceApi"
import { client } from "@/core/http"

/**
 * Fails where `listDevices` would give an empty list: a device that is missing from this answer
 * loses its place in its area, and that place is stored nowhere else.
 */
export async function fetchTenantDevices(): Promise<DeviceRecord[]> {
  const { data } = await client.get<unknown>("/devices/mvp")
  const list = Array.isArray(data) ? data : (data as { devices?: unknown } | null)?.devices
  if (!Array.isArray(list) || !list.every((device) => device && deviceKey(device))) {
    throw new Error("Unrecognised device list")
  }
  return list
}
