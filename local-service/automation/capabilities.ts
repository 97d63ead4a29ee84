import type { z } from "zod"

type PortType = "FLOAT" | "BOOLEAN" | "ANY"
type Property = z.core.JSONSchema.BaseSchema

export interface Capability {
  id: string
  kind: "trigger" | "condition" | "action"
  port_types: Record<string, PortType>
  json_schema: { type: "object"; properties: Record<string, Property> }
}

const capability = (
  kind: Capability["kind"],
  id: string,
  port_types: Capability["port_types"],
  properties: Record<string, Property> = {},
): Capability => ({ id, kind, port_types, json_schema: { type: "object", properties } })

const number = (value: number, minimum?: number, maximum?: number): Property => ({
  type: "number",
  default: value,
  ...(minimum === undefined ? {} : { minimum }),
  ...(maximum === undefined ? {} : { maximum }),
})
const percent = (value: number) => number(value, 0, 100)
const TIME = "\\d{1,2}(:\\d{1,2}){1,2}"
const time = (value: string): Property => ({
  type: "string",
  default: value,
  pattern: `^${TIME}$`,
})
const level: Property = {
  type: "string",
  enum: ["info", "warning", "critical"],
  default: "info",
}
const recipients: Property = { type: "object" }
const text: Property = { type: "string", default: "" }
const flag: Property = { type: "boolean", default: false }

const dayHours = { day_start: time("08:00"), day_end: time("20:00") }

/** Everything that a flow can be made of, with the settings that hold when nothing was entered. */
export const CAPABILITIES: readonly Capability[] = [
  capability("trigger", "device.sensor.read", { out: "FLOAT" }),
  capability("trigger", "device.di.read", { out: "BOOLEAN" }),
  capability("action", "device.relay.set", { in: "BOOLEAN" }),
  capability("action", "device.do.set", { in: "BOOLEAN" }),
  capability("action", "device.analog.set", { in: "FLOAT" }),
  capability("action", "device.setpoint.set", { in: "ANY" }),
  capability(
    "condition",
    "logic.thermostat",
    { sensor: "FLOAT", outside: "FLOAT", out: "BOOLEAN" },
    {
      target: number(25),
      hysteresis: number(1, 0),
      target_day: number(25),
      target_night: number(21),
      hysteresis_day: number(1, 0),
      hysteresis_night: number(1, 0),
      ...dayHours,
      diff_inside_outside: number(2, 0),
    },
  ),
  capability(
    "condition",
    "logic.fan",
    { temp: "FLOAT", humidity: "FLOAT", outtake: "FLOAT", intake: "FLOAT" },
    {
      min_speed: percent(20),
      max_speed: percent(100),
      min_speed_day: percent(20),
      min_speed_night: percent(20),
      max_speed_day: percent(100),
      max_speed_night: percent(60),
      neg_pressure: number(10, -100, 100),
      keep_min_speed: { ...flag, default: true },
      active_temp_set: number(25),
      idle_temp_set: number(21),
      active_temp_hyst: number(3, 0.5),
      idle_temp_hyst: number(3, 0.5),
      active_hum_set: percent(60),
      idle_hum_set: percent(55),
      active_hum_hyst: number(10, 1),
      idle_hum_hyst: number(10, 1),
      ...dayHours,
    },
  ),
  capability(
    "condition",
    "logic.co2_controller",
    { co2: "FLOAT", temp: "FLOAT", humidity: "FLOAT", co2_relay: "BOOLEAN", fan_out: "FLOAT" },
    {
      target: number(900, 400, 3000),
      hysteresis: number(100, 0),
      volume: number(20, 1),
      flow_rate: number(5, 0),
      dispersal_time: number(60, 0),
      elapsed_co2: number(300, 0),
      elapsed_fan: number(120, 0),
      temp_max_co2: number(32),
      temp_max_fan: number(35),
      hum_max_co2: percent(85),
      hum_max_fan: percent(90),
      max_speed: percent(100),
      min_speed: percent(0),
      neg_pressure: number(10, -100, 100),
      reset_enabled: flag,
    },
  ),
  capability(
    "condition",
    "logic.lighting",
    { temperature: "FLOAT", out: "FLOAT" },
    {
      timer_on: time("08:00:00"),
      timer_off: time("20:00:00"),
      sunrise: time("00:00:00"),
      sunset: time("00:00:00"),
      set_max: percent(100),
      set_min: percent(0),
      dim_min: number(30),
      dim_max: number(34),
      shutdown: number(38),
      cooldown: time("00:10:00"),
    },
  ),
  capability(
    "condition",
    "logic.speed_controller",
    { in: "BOOLEAN", outtake: "FLOAT", intake: "FLOAT" },
    { exhaust: percent(60), intake: percent(50) },
  ),
  capability("condition", "logic.changer", { in: "BOOLEAN", out: "BOOLEAN" }),
  capability("condition", "logic.gate", { in: "BOOLEAN", out: "BOOLEAN" }),
  capability(
    "condition",
    "logic.delay",
    { in: "BOOLEAN", out: "BOOLEAN" },
    { delay: time("00:00:10") },
  ),
  capability(
    "condition",
    "logic.compare",
    { in: "FLOAT", out: "BOOLEAN" },
    { threshold: number(0), hysteresis: number(0, 0) },
  ),
  capability(
    "trigger",
    "schedule.window",
    { out: "BOOLEAN" },
    {
      ranges: {
        type: "array",
        items: { type: "string", pattern: `^(${TIME} ?- ?${TIME})?$` },
        default: [],
      },
    },
  ),
  capability(
    "trigger",
    "schedule.impulse",
    { out: "BOOLEAN" },
    {
      active_interval: time("00:10:00"),
      active_impulse: time("00:01:00"),
      idle_interval: time("00:00:00"),
      idle_impulse: time("00:00:00"),
    },
  ),
  capability(
    "action",
    "notification.create",
    { in: "BOOLEAN" },
    { title: text, body: text, level, tag_selector: recipients },
  ),
  capability(
    "action",
    "notification.event",
    { in: "BOOLEAN" },
    { message: text, level, tag_selector: recipients },
  ),
]

export const capabilityOf = (id: string) => CAPABILITIES.find((one) => one.id === id)
