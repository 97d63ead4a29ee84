import type { DeviceRecord } from "../types"

const TEXTS = [
  "id",
  "name",
  "status",
  "dashboard_id",
  "device_type",
  "driver_type",
  "mqtt_client_id",
] as const

function isDeviceRecord(value: unknown): value is DeviceRecord {
  if (typeof value !== "object" || value === null) return false
  const { device_id, ...members } = value as Record<string, unknown>
  return (
    typeof device_id === "string" &&
    device_id.trim() !== "" &&
    TEXTS.every((name) => members[name] == null || typeof members[name] === "string")
  )
}

export interface DeviceList {
  devices: DeviceRecord[]
  /** False when a record couldn't be read: a device missing here may still be the tenant's. */
  isWhole: boolean
}

/** Null when the answer holds no list at all, such as a hotel's sign-in page. */
export function toDeviceList(answer: unknown): DeviceList | null {
  const list = Array.isArray(answer) ? answer : (answer as { devices?: unknown } | null)?.devices
  if (!Array.isArray(list)) return null
  const devices = list
    .filter(isDeviceRecord)
    .map((device) => (device.name == null ? { ...device, name: device.device_id } : device))
  if (devices.length === 0 && list.length > 0) return null
  return { devices, isWhole: devices.length === list.length }
}
