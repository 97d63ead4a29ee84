import { type DeviceRecord, deviceKey } from "@/core/deviceApi"
import { resolveDeviceFallbackIcon, resolveDeviceImageUrl } from "@/devices/icon"
import type { DeviceView } from "@/live/views"
import { DeviceCard } from "./DeviceCard"

const record: DeviceRecord = {
  // Without an id of the service, so that no card asks it for anything.
  id: null,
  device_id: "CAL-1",
  name: "Flower tent",
  status: "online",
  dashboard_id: "velkor_morvik_ac_ec",
  device_type: "velkor_morvik_ac_ec",
  driver_type: "mqtt",
  mqtt_client_id: "CAL-1",
  has_critical_alert: false,
  rssi: -54,
}

function viewOf(device: DeviceRecord, agoMs: number | null): DeviceView {
  const heard = agoMs !== null
  return {
    device,
    uuid: deviceKey(device),
    values: heard
      ? { co2_ppm: 1050, temp_1_c: 25.4, humidity_rh: 58, light_pct: 80, fan_out_pct: 45 }
      : {},
    lastAt: heard ? 1 : null,
    detected: heard && agoMs <= 60_000,
    sensorsFresh: heard && agoMs <= 240_000,
    agoMs,
    roomId: null,
    roomName: null,
  }
}

function card(variant: "grid" | "list", agoMs: number | null, changes: Partial<DeviceRecord> = {}) {
  const device = { ...record, ...changes }
  const ignore = () => undefined
  return (
    <div className="max-w-[420px]">
      <DeviceCard
        variant={variant}
        device={device}
        liveView={viewOf(device, agoMs)}
        roomName="Ground floor"
        iconSrc={resolveDeviceImageUrl(device.dashboard_id)}
        FallbackIcon={resolveDeviceFallbackIcon(device)}
        onDashboard={ignore}
        onRename={ignore}
        onDelete={ignore}
        onAlerts={ignore}
      />
    </div>
  )
}

const LONG_NAME = "Second greenhouse behind the old barn, left row by the window"

export const previews = {
  Reporting: card("grid", 4000),
  Alert: card("grid", 4000, { has_critical_alert: true }),
  "Silent for two minutes": card("grid", 120_000),
  "Never heard": card("grid", null, { status: "offline" }),
  "Long name, unknown type, firmware update": card("grid", 4000, {
    name: LONG_NAME,
    dashboard_id: null,
    fw_components: { main: { update_available: true } },
  }),
  "In the list": card("list", null),
  "In the list, offline": card("list", null, { name: LONG_NAME, status: "offline", rssi: null }),
}
