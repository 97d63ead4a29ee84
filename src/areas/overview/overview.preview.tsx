import type { ReactNode } from "react"
import type { DeviceView } from "@/live/views"
import { OverviewDeviceCard } from "./card/OverviewDeviceCard"

const view: DeviceView = {
  device: {
    id: "preview",
    device_id: "preview",
    name: "Flower tent",
    status: "online",
    dashboard_id: null,
    device_type: "",
    driver_type: "",
    mqtt_client_id: "",
    has_critical_alert: false,
    rssi: null,
  },
  uuid: "preview",
  values: {
    co2_ppm: 1250,
    temp_1_c: 24.6,
    humidity_rh: 58,
    fan_in_pct: 45,
    fan_out_pct: 60,
    light_pct: 100,
    out_1_state: true,
    out_2_state: false,
    out_3_state: true,
    out_4_state: false,
  },
  lastAt: 0,
  detected: true,
  sensorsFresh: true,
  agoMs: 2000,
  roomId: "preview",
  roomName: "North tent",
}

const card = (over: Partial<DeviceView>): ReactNode => (
  <div className="max-w-xl">
    <OverviewDeviceCard view={{ ...view, ...over }} live={false} active motion />
  </div>
)

export const previews = {
  "Device that reports": card({}),
  "Silent for three hours": card({ detected: false, sensorsFresh: false, agoMs: 3 * 3_600_000 }),
  "Never heard of": card({
    detected: false,
    sensorsFresh: false,
    agoMs: null,
    values: {},
    roomName: null,
  }),
  "Long names": card({
    device: { ...view.device, name: "Controller of the mother plants in the east greenhouse" },
    roomName: "East greenhouse, second floor, behind the water tank",
  }),
}
