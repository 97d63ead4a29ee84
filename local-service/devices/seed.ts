import { FLOWER_TENT, GREEN_ROOM, NORTH_BARN, VEG_ROOM } from "../ids"
import type { Alarm } from "./controller"
import type { Values } from "./setpointRules"

export interface DeviceSeed {
  id: string
  device_id: string
  tenant_id: string
  name: string
  dashboard_id: string | null
  device_type?: string
  rssi: number
  measuresCo2?: boolean
  silentForHours?: number
  settings?: Values
  alarms?: { type: string; severity: Alarm["severity"]; message: string; hoursAgo: number }[]
}

const lightFrom = (on: number, off: number): Values => ({
  light_on_h: on,
  light_on_m: 0,
  light_off_h: off,
  light_off_m: 0,
})

const timer = (exit: number, slot: number, [onHour, onMinute]: number[], seconds: number) => {
  const off = (onHour ?? 0) * 3600 + (onMinute ?? 0) * 60 + seconds
  const key = `exit${exit}_t${slot}`
  return {
    [`${key}_enabled`]: true,
    [`${key}_on_h`]: onHour ?? 0,
    [`${key}_on_m`]: onMinute ?? 0,
    [`${key}_off_h`]: Math.floor(off / 3600) % 24,
    [`${key}_off_m`]: Math.floor(off / 60) % 60,
    [`${key}_off_s`]: off % 60,
  }
}

/** Settings not given here are the factory's, see setpointRules.ts. */
export const DEVICES: DeviceSeed[] = [
  {
    id: FLOWER_TENT,
    device_id: "CAL-7C9EBD10A1F2",
    tenant_id: GREEN_ROOM,
    name: "Flower tent",
    dashboard_id: "velkor_morvik_ac_ec",
    rssi: -54,
    measuresCo2: true,
    settings: {
      ...lightFrom(8, 20),
      co2_mode_enabled: true,
      co2_setpoint: 900,
      co2_hysteresis: -100,
      fan_temp_day: 25.5,
      fan_hum_day: 55,
      fan_hum_night: 52,
      sunrise_enabled: true,
      sunset_enabled: true,
      alarm_t1_max_on: true,
      alarm_hum_max_on: true,
      alarm_hum_max: 70,
      alarm_co2_max_on: true,
      e1_name: "CO2 valve",
      e1_profile: "co2_valve",
      e2_name: "Work light",
      e2_profile: "manual",
      e2_manual_enabled: true,
      e3_name: "Dehumidifier",
      e3_profile: "co2_sensor",
      e3_func: "dehumify",
      e3_deh_day: 54,
      e3_deh_night: 51,
      e4_name: "Drip pump",
      e4_profile: "timer",
      ...timer(4, 1, [8, 15], 90),
      ...timer(4, 2, [12, 0], 120),
      ...timer(4, 3, [17, 30], 90),
    },
    alarms: [
      {
        type: "hum_high",
        severity: "medium",
        message: "Too humid: 71.4 (limit 70)",
        hoursAgo: 26,
      },
      {
        type: "temp_high",
        severity: "critical",
        message: "Too warm: 33.6 (limit 33)",
        hoursAgo: 70,
      },
      {
        type: "hum_high",
        severity: "medium",
        message: "Too humid: 70.8 (limit 70)",
        hoursAgo: 74,
      },
    ],
  },
  {
    id: VEG_ROOM,
    device_id: "CAL-7C9EBD10B3C4",
    tenant_id: GREEN_ROOM,
    name: "Veg room",
    dashboard_id: "velkor_morvik_ec",
    rssi: -63,
    measuresCo2: true,
    settings: {
      // Lit while the first room is dark, so that one of them always shows something.
      ...lightFrom(19, 13),
      co2_mode_enabled: true,
      fan_temp_day: 27,
      fan_temp_night: 23,
      fan_hum_day: 66,
      fan_hum_night: 64,
      e1_profile: "co2_valve",
      e2_name: "Humidifier",
      e2_profile: "co2_sensor",
      e2_func: "humify",
      e2_hum_day: 63,
      e3_name: "Circulation",
      e3_profile: "manual",
      e3_manual_enabled: true,
    },
  },
  {
    id: "c0a1f7d2-0003-4b52-9a10-5e7b6c2d0003",
    device_id: "CAL-7C9EBD10D5E6",
    tenant_id: GREEN_ROOM,
    name: "Mother plants",
    dashboard_id: "velkor_fan_32a",
    rssi: -48,
    measuresCo2: true,
    settings: { ...lightFrom(6, 0), fan_temp_day: 24, fan_hum_day: 60, e1_profile: "fan_in" },
  },
  {
    id: "c0a1f7d2-0004-4b52-9a10-5e7b6c2d0004",
    device_id: "CAL-7C9EBD10F7A8",
    tenant_id: GREEN_ROOM,
    name: "Drying room",
    dashboard_id: "velkor_fan_32a",
    rssi: -71,
    settings: {
      light_enabled: false,
      fan_temp_day: 18,
      fan_temp_night: 18,
      fan_hum_day: 58,
      fan_hum_night: 58,
      e1_name: "Dehumidifier",
      e1_profile: "co2_sensor",
      e1_func: "dehumify",
      e1_deh_night: 57,
    },
  },
  {
    id: "c0a1f7d2-0005-4b52-9a10-5e7b6c2d0005",
    device_id: "CAL-7C9EBD10C9D0",
    tenant_id: GREEN_ROOM,
    name: "Greenhouse",
    dashboard_id: "tavrin_ac_ec",
    rssi: -67,
    measuresCo2: true,
    settings: { ...lightFrom(7, 21), co2_mode_enabled: true, co2_setpoint: 1100, fan_temp_day: 28 },
    alarms: [
      {
        type: "co2_empty",
        severity: "critical",
        message: "The CO2 bottle seems to be empty",
        hoursAgo: 0.4,
      },
    ],
  },
  {
    id: "c0a1f7d2-0006-4b52-9a10-5e7b6c2d0006",
    device_id: "CAL-A0B7650E1122",
    tenant_id: GREEN_ROOM,
    name: "Seedling shelf sensor",
    dashboard_id: "climate sensor",
    device_type: "esp32s3",
    rssi: -59,
    measuresCo2: true,
  },
  {
    id: "c0a1f7d2-0007-4b52-9a10-5e7b6c2d0007",
    device_id: "CAL-7C9EBD10E1F3",
    tenant_id: GREEN_ROOM,
    name: "Cellar",
    dashboard_id: "velkor_fan_32a",
    rssi: -82,
    silentForHours: 9,
    settings: { light_enabled: false, fan_temp_day: 16, fan_temp_night: 15 },
  },
  {
    id: "c0a1f7d2-0008-4b52-9a10-5e7b6c2d0008",
    device_id: "CAL-5443B2AA0901",
    tenant_id: NORTH_BARN,
    name: "Barn",
    dashboard_id: "velkor_morvik_ac_ec",
    rssi: -60,
    measuresCo2: true,
    settings: lightFrom(6, 22),
  },
]

const controllerDashboard = { components: [{ type: "velkor_fan_32a" }] }

export const DASHBOARDS: Record<string, object> = {
  velkor_co2_fan_32a: controllerDashboard,
  velkor_fan_32a: controllerDashboard,
  velkor_morvik_ec: controllerDashboard,
  velkor_morvik_ac_ec: controllerDashboard,
  tavrin_ac_ec: controllerDashboard,
  "climate sensor": {
    components: [
      {
        type: "gauge",
        title: "Temperature",
        binding: "temp_1_c",
        unit: "°C",
        min: 0,
        max: 40,
        target: 24,
      },
      { type: "gauge", title: "Humidity", binding: "humidity_rh", unit: "%", target: 70 },
      { type: "stat_card", title: "CO₂", binding: "co2_ppm", unit: "ppm" },
      {
        type: "trend",
        title: "Watering",
        subtitle: "Tray weight over the last day",
        series: ["Tray"],
        points: Array.from({ length: 24 }, (_, hour) => ({
          x: `${String(hour).padStart(2, "0")}:00`,
          y: 92 - ((hour * 7) % 56),
        })),
      },
    ],
  },
}

/** Conditions every controller can report: subref, domain, name. */
export const TRIGGERS: [string, string, string][] = [
  ["alarm:t1", "telemetry", "Temperature 1"],
  ["alarm:hum", "telemetry", "Humidity"],
  ["alarm:co2", "telemetry", "CO₂"],
  ["alarm:t2", "telemetry", "Temperature 2"],
  ["alarm:co2_empty", "telemetry", "CO₂ bottle"],
  ["anomaly:co2_valve", "co2", "CO₂ valve"],
  ["anomaly:light", "light", "Light"],
  ["anomaly:co2_sensor_lost", "general", "CO₂ sensor lost"],
  ["control:e1_manual", "exits", "Exit 1"],
  ["control:e2_manual", "exits", "Exit 2"],
  ["control:e3_manual", "exits", "Exit 3"],
  ["control:e4_manual", "exits", "Exit 4"],
  ["condition:device_offline", "general", "Device offline"],
]
