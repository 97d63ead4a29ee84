import type { DeviceRecord } from "@/core/deviceApi"

export type DeviceStatus = "critical" | "offline" | "online"

export const DEVICE_STATUS_BORDER_CLASSES: Record<DeviceStatus, string> = {
  online: "border-l-2 border-l-leaf",
  offline: "border-l-2 border-l-danger",
  critical: "border-l-2 border-l-danger",
}

export function getDeviceStatus(
  device: Pick<DeviceRecord, "status" | "has_critical_alert">,
): DeviceStatus {
  if (device.has_critical_alert === true) return "critical"
  return device.status === "offline" ? "offline" : "online"
}
