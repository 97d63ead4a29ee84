import { randomUUID } from "node:crypto"
import type { Alarm, Controller, Trigger } from "../controller"
import { type DeviceSeed, TRIGGERS } from "../seed"
import { factorySettings, presetPayload, type Values } from "../setpointRules"
import { planOf } from "./climate"

const HOUR_MS = 3_600_000

function alarmOf({ hoursAgo, ...alarm }: NonNullable<DeviceSeed["alarms"]>[number]): Alarm {
  const began = Date.now() - hoursAgo * HOUR_MS
  const active = hoursAgo < 1
  return {
    ...alarm,
    id: randomUUID(),
    triggered_at: new Date(began).toISOString(),
    resolved_at: active ? null : new Date(began + HOUR_MS / 3).toISOString(),
    active,
    acknowledged_at: null,
  }
}

const triggerOf = ([subref, domain, display_name]: (typeof TRIGGERS)[number]): Trigger => ({
  subref,
  kind: subref.split(":")[0] as Trigger["kind"],
  domain,
  display_name,
  behavior: false,
  active: true,
  eval_config: {},
})

function presetsOf(settings: Values) {
  const preset = (name: string, payload: Values, is_default = false, ignored: string[] = []) => ({
    id: randomUUID(),
    name,
    payload,
    is_default,
    ignored_fields: ignored,
  })
  const payload = presetPayload(settings)
  return [
    preset("Everyday", payload, true),
    preset("Holiday", { ...payload, fan_temp_day: 23, co2_setpoint: 600 }),
    preset("From an older controller", { ...payload, photo_time: 60 }, false, ["photo_time"]),
  ]
}

const firmwarePart = (version: string, avail_version: string | null = null) => ({
  version,
  avail_version,
  update_available: avail_version !== null,
  updated_at: "2026-09-02T08:00:00Z",
})

export function controllerFromSeed(seed: DeviceSeed, index: number): Controller {
  const { id, device_id, tenant_id, name, dashboard_id, rssi } = seed
  const settings = seed.settings ? { ...factorySettings(), ...seed.settings } : {}
  const presets = seed.settings ? presetsOf(settings) : []
  return {
    id,
    device_id,
    tenant_id,
    name,
    dashboard_id,
    rssi,
    device_type: seed.device_type ?? "co2_fan_controller",
    driver_type: "mqtt_esp32s3",
    sensorType: seed.measuresCo2 ? 3 : 1,
    character: index * 1.7,
    targets: { ...settings },
    reported: { ...settings },
    course: [{ since: 0, plan: planOf({ ...factorySettings(), ...settings }) }],
    relays: [false, true, true, false],
    held: {},
    heldSince: 0,
    lastReportAt: Date.now() - (seed.silentForHours ?? 0) * HOUR_MS,
    silent: seed.silentForHours !== undefined,
    confirmAfterMs: 1200,
    restartMs: 40_000,
    firmwareStepMs: 700,
    firmwareOutcome: "whole",
    clock: {
      auto: true,
      tz: -new Date().getTimezoneOffset(),
      aheadMs: 0,
      dayCounter: 23,
      requested: null,
    },
    firmware: seed.settings
      ? {
          c3: firmwarePart("1.8.0"),
          f427: firmwarePart("2.4.0", index === 0 ? "2.4.1" : null),
          f030: firmwarePart("1.1.3", index === 0 ? "1.1.4" : null),
        }
      : {},
    commands: [],
    fates: [],
    alarms: (seed.alarms ?? []).map(alarmOf),
    triggers: seed.settings ? TRIGGERS.map(triggerOf) : [],
    presets,
    activePresetId: presets[0]?.id ?? null,
  }
}
