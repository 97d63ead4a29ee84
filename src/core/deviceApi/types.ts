export interface DeviceRecord {
  id?: string | null
  device_id: string
  name: string
  status: string
  dashboard_id: string | null
  device_type: string
  driver_type: string
  mqtt_client_id: string
  has_critical_alert: boolean
  rssi: number | null
  fw_components?: Record<string, { update_available?: boolean; [member: string]: unknown }>
  [member: string]: unknown
}

export interface DeviceCommand {
  action: string
  [member: string]: unknown
}

/** `status` stays "pending" until it ends in "success", "failed" or "timeout". */
export interface CommandStatus {
  status: string
  [member: string]: unknown
}

export interface PostedCommand {
  command_id: string
  [member: string]: unknown
}

/**
 * What the device opens with. A controller whose set-up ended early has nothing of its own: its type
 * doesn't tell the model, and this dashboard fits them all.
 */
export function dashboardIdOf(
  device: Pick<DeviceRecord, "dashboard_id" | "device_type">,
): string | null {
  if (device.dashboard_id) return device.dashboard_id
  return device.device_type === "co2_fan_controller" ? "velkor_fan_32a" : null
}

/** The key of a device in every local store and in area assignments. */
export function deviceKey(device: Pick<DeviceRecord, "id" | "device_id">): string {
  return device.id?.trim() || device.device_id
}
