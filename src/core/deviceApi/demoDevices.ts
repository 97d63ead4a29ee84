import type { DeviceRecord } from "./types"

function demoDevice(id: string, name: string, members: Partial<DeviceRecord>): DeviceRecord {
  return {
    id,
    device_id: `demo-${id.slice(-4)}`,
    name,
    status: "online",
    dashboard_id: null,
    device_type: "co2_fan",
    driver_type: "mqtt",
    mqtt_client_id: `demo-${id.slice(-4)}`,
    has_critical_alert: false,
    rssi: -58,
    ...members,
  }
}

export const DEMO_DEVICES: DeviceRecord[] = [
  demoDevice("00000000-0000-4000-8000-000000000001", "Flower tent", {}),
  demoDevice("00000000-0000-4000-8000-000000000002", "Seedling shelf", {
    status: "offline",
    rssi: null,
  }),
]
