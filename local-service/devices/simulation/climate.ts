import type { Values } from "../setpointRules"

/** What a room strives for; taken from the controller's settings. */
export interface Plan {
  lit: boolean
  /** Minutes after midnight on the controller's clock. */
  lightOn: number
  lightOff: number
  temperature: { day: number; night: number }
  humidity: { day: number; night: number }
  fan: { day: [number, number]; night: [number, number] }
  co2: { target: number; band: number } | null
}

export interface Climate {
  temperature: number
  humidity: number
  co2: number
  waterTemperature: number
  /** 0 in the dark, 1 at full light. */
  daylight: number
  fanOut: number
  /** Empty 0, dose 1, disperse 2, good 3. */
  co2Step: number
}

/** Settings and the moment from which they held, oldest first. */
export type Course = { since: number; plan: Plan }[]

const MINUTE = 60_000
const DAY = 1440
const OUTSIDE_CO2 = 430
const SETTLING_MS = 6 * MINUTE

export function planOf(values: Values): Plan {
  const n = (key: string) => Number(values[key])
  return {
    lit: values.light_enabled === true,
    lightOn: n("light_on_h") * 60 + n("light_on_m"),
    lightOff: n("light_off_h") * 60 + n("light_off_m"),
    temperature: { day: n("fan_temp_day"), night: n("fan_temp_night") },
    humidity: { day: n("fan_hum_day"), night: n("fan_hum_night") },
    fan: {
      day: [n("exh_min_day"), n("exh_max_day")],
      night: [n("exh_min_night"), n("exh_max_night")],
    },
    co2:
      values.co2_mode_enabled === true
        ? { target: n("co2_setpoint"), band: -n("co2_hysteresis") }
        : null,
  }
}

const mix = (from: number, to: number, share: number) => from + (to - from) * share
const clamp = (value: number, low: number, high: number) => Math.min(high, Math.max(low, value))

/** Slow, smooth and the same for the same moment, so that history needs no storage. */
function drift(character: number, at: number, minutes: number) {
  const turn = (at / (minutes * MINUTE)) * 2 * Math.PI
  return (
    (Math.sin(turn + character) +
      Math.sin(turn * 0.37 + character * 2.3) +
      Math.sin(turn * 2.71 + character * 5.1) / 2) /
    2.5
  )
}

/** Rises within `ramp` minutes after the light goes on, and falls as long after it goes off. */
function daylightAt(plan: Plan, minute: number, ramp: number) {
  if (!plan.lit) return 0
  const length = (plan.lightOff - plan.lightOn + DAY) % DAY
  const since = (minute - plan.lightOn + DAY) % DAY
  return since < length ? clamp(since / ramp, 0, 1) : clamp(1 - (since - length) / ramp, 0, 1)
}

function steadyClimate(plan: Plan, character: number, at: number, offsetMs: number): Climate {
  const minute = ((at + offsetMs) / MINUTE) % DAY
  const daylight = daylightAt(plan, minute, 3)
  const warmth = daylightAt(plan, minute, 50)
  const breath = Math.sin((at / ((11 + (character % 5)) * MINUTE)) * 2 * Math.PI)

  const wanted = mix(plan.temperature.night, plan.temperature.day, warmth)
  const temperature = wanted - 0.4 + 0.06 * breath + 0.6 * drift(character, at, 190)
  const humidity =
    mix(plan.humidity.night, plan.humidity.day, warmth) -
    2 -
    0.2 * breath +
    2.4 * drift(character + 1, at, 240)
  const [least, most] = daylight > 0.5 ? plan.fan.day : plan.fan.night
  const fanOut = Math.round(mix(least, most, clamp((temperature - wanted + 1.2) / 2.4, 0, 1)))

  const dosing = plan.co2 && daylight > 0.5 ? plan.co2 : null
  const phase = (at / (40 * MINUTE) + character) % 1
  const resting = OUTSIDE_CO2 + 110 * (1 - warmth) + 25 * drift(character + 2, at, 45)
  const dosed = dosing
    ? dosing.target -
      dosing.band * (phase < 0.3 ? 1 - phase / 0.3 : (phase - 0.3) / 0.7) +
      8 * drift(character, at, 2)
    : resting
  return {
    temperature,
    humidity: clamp(humidity, 5, 99),
    co2: mix(resting, dosed, warmth),
    waterTemperature: wanted - 3.5 + 0.4 * drift(character + 3, at, 400),
    daylight,
    fanOut,
    co2Step: !dosing ? 0 : phase < 0.3 ? 1 : phase < 0.45 ? 2 : 3,
  }
}

export function climateAt(
  course: Course,
  character: number,
  at: number,
  offsetMs: number,
): Climate {
  const index = Math.max(
    0,
    course.findLastIndex((step) => step.since <= at),
  )
  const step = course[index]
  if (!step) throw new Error("A room needs at least one plan")
  const now = steadyClimate(step.plan, character, at, offsetMs)
  const before = course[index - 1]
  if (!before || at - step.since > 5 * SETTLING_MS) return now

  // Air and water take their time; light and fans follow at once.
  const old = steadyClimate(before.plan, character, at, offsetMs)
  const settled = 1 - Math.exp(-(at - step.since) / SETTLING_MS)
  return {
    ...now,
    temperature: mix(old.temperature, now.temperature, settled),
    humidity: mix(old.humidity, now.humidity, settled),
    co2: mix(old.co2, now.co2, settled),
  }
}
