import type { Controller } from "../controller"
import { EXITS, TIMERS, type Values } from "../setpointRules"
import { type Climate, climateAt } from "./climate"

export interface Report {
  metrics: Record<string, unknown>
  states: Record<string, unknown>
}

const round = (value: number, decimals = 1) => Number(value.toFixed(decimals))

const wallClock = ({ clock }: Controller, at: number) =>
  new Date(at + clock.aheadMs + clock.tz * 60_000)

function timerRuns(values: Values, exit: number, clock: Date): boolean {
  const now = clock.getUTCHours() * 3600 + clock.getUTCMinutes() * 60 + clock.getUTCSeconds()
  return TIMERS.some((timer) => {
    const key = `exit${exit}_t${timer}`
    if (values[`${key}_enabled`] !== true) return false
    const [on, off] = ["on", "off"].map(
      (edge) =>
        Number(values[`${key}_${edge}_h`]) * 3600 +
        Number(values[`${key}_${edge}_m`]) * 60 +
        Number(values[`${key}_${edge}_s`]),
    ) as [number, number]
    return on <= off ? now >= on && now < off : now >= on || now < off
  })
}

function sensorDrives(values: Values, exit: number, climate: Climate): boolean {
  const water = values[`e${exit}_profile`] === "water_sensor"
  const part = water ? `e${exit}_waters` : `e${exit}`
  const limit = (kind: string) =>
    Number(values[`${part}_${kind}_${climate.daylight > 0.5 ? "day" : "night"}`])
  const temperature = water ? climate.waterTemperature : climate.temperature
  switch (values[`${part}_func`]) {
    case "heat":
      return temperature < limit("heat")
    case "cool":
      return temperature > limit("cool")
    case "humify":
      return climate.humidity < limit("hum")
    default:
      return climate.humidity > limit("deh")
  }
}

function exitIsOn(controller: Controller, exit: number, climate: Climate, at: number): boolean {
  const values = controller.reported
  switch (values[`e${exit}_profile`]) {
    case "manual":
      return controller.relays[exit - 1] === true
    case "fan_in":
    case "fan_out":
      return climate.fanOut > 0
    case "co2_valve":
      return climate.co2Step === 1
    case "timer":
      return timerRuns(values, exit, wallClock(controller, at))
    case "co2_sensor":
    case "water_sensor":
      return sensorDrives(values, exit, climate)
    default:
      return false
  }
}

function clockStates(controller: Controller, at: number) {
  const clock = wallClock(controller, at)
  return {
    device_clock_h: clock.getUTCHours(),
    device_clock_m: clock.getUTCMinutes(),
    device_clock_sec: clock.getUTCSeconds(),
    device_clock_year: clock.getUTCFullYear(),
    device_clock_month: clock.getUTCMonth() + 1,
    device_clock_day: clock.getUTCDate(),
    device_clock_day_counter: controller.clock.dayCounter,
  }
}

/** Everything a controller says at one moment, be it now or three weeks ago. */
export function reportAt(controller: Controller, at: number): Report {
  const { reported, sensorType } = controller
  const measuresCo2 = sensorType === 3
  const climate = climateAt(
    controller.course,
    controller.character,
    at,
    controller.clock.aheadMs + controller.clock.tz * 60_000,
  )
  const light = Math.round(climate.daylight * 100)
  const readings = {
    temperature: round(climate.temperature),
    humidity: round(climate.humidity),
    ...(measuresCo2 ? { co2_ppm: Math.round(climate.co2) } : {}),
    light_raw: Math.round(climate.daylight * 82 + 3),
  }
  const held = at >= controller.heldSince ? controller.held : {}
  const shown = { ...readings, ...held }
  const metrics = Object.fromEntries(
    Object.keys(readings).map((key) => [key, shown[key as keyof typeof readings]]),
  )
  if (!("fan_temp_day" in reported)) return { metrics, states: {} }

  const relays = Object.fromEntries(
    EXITS.flatMap((exit) => {
      const on = exitIsOn(controller, exit, climate, at)
      return [
        [`out_${exit}_state`, on],
        [`relay_${exit}_state`, on],
      ]
    }),
  )
  const suction = 1 + Number(reported.neg_pressure_value) / 100
  const { temperature, humidity, ...others } = metrics
  return {
    metrics,
    states: {
      actual_temperature: temperature,
      actual_humidity: humidity,
      ...others,
      temp2_c: round(climate.waterTemperature),
      fan_out_pct: climate.fanOut,
      fan_in_pct: reported.neg_pressure_enabled ? Math.round(climate.fanOut * suction) : 0,
      light_pct: light,
      light_state: light > 0 ? 1 : 0,
      ...relays,
      co2_valve: climate.co2Step === 1 ? 1 : 0,
      co2_step: climate.co2Step,
      operating_mode: reported.co2_mode_enabled ? 1 : 2,
      day_mode: climate.daylight > 0.5 ? 1 : 0,
      controller_state: 1,
      sensor_type: sensorType,
      alm_bitmask: 0,
      csp: reported.co2_setpoint,
      chys: reported.co2_hysteresis,
      wifi_rssi: Math.round(controller.rssi + 2 * Math.sin(at / 47_000)),
      ...clockStates(controller, at),
      ...held,
    },
  }
}
