/** What a controller accepts, kept apart from the app's own table so that a wrong form is caught. */
export type Rule =
  | { kind: "number"; min: number; max: number; whole: boolean; start: number }
  | { kind: "flag"; start: boolean }
  | { kind: "choice"; options: readonly string[]; start: string }
  | { kind: "text"; longest: number; start: string }

export type Value = number | boolean | string
export type Values = Record<string, Value>

const whole = (min: number, max: number, start: number): Rule => ({
  kind: "number",
  min,
  max,
  whole: true,
  start,
})
const decimal = (min: number, max: number, start: number): Rule => ({
  kind: "number",
  min,
  max,
  whole: false,
  start,
})
const flag = (start = false): Rule => ({ kind: "flag", start })
const choice = (start: string, ...others: string[]): Rule => ({
  kind: "choice",
  options: [start, ...others],
  start,
})

const CO2 = {
  co2_setpoint: whole(500, 5000, 800),
  co2_hysteresis: whole(-500, -50, -50),
  disperse_min: whole(0, 59, 1),
  disperse_sec: whole(0, 59, 0),
  disperse_attempts: whole(1, 10, 3),
  co2_mode_enabled: flag(),
  start_co2_enabled: flag(),
  start_co2_temp: decimal(10, 40, 26),
  start_co2_temp_on: flag(),
  start_co2_hum: whole(0, 100, 60),
  start_co2_hum_on: flag(),
  start_co2_m: whole(0, 23, 0),
  start_co2_s: whole(0, 59, 0),
  start_co2_time_on: flag(),
  start_co2_speed: whole(0, 100, 80),
  start_fan_enabled: flag(),
  start_fan_temp: decimal(10, 40, 30),
  start_fan_temp_on: flag(),
  start_fan_hum: whole(0, 100, 80),
  start_fan_hum_on: flag(),
  start_fan_m: whole(0, 23, 0),
  start_fan_s: whole(0, 59, 0),
  start_fan_time_on: flag(),
  stop_fan_sec: whole(0, 59, 30),
  room_volume: whole(1, 500, 50),
  gas_flow: whole(1, 29, 17),
}

const FAN = {
  fan_temp_day: decimal(10, 40, 26),
  fan_temp_night: decimal(10, 40, 21),
  fan_temp_hyst: decimal(0.5, 10, 2),
  fan_hum_day: decimal(0, 100, 62),
  fan_hum_night: decimal(0, 100, 58),
  fan_hum_hyst: decimal(1, 30, 5),
  exh_min_day: whole(0, 100, 20),
  exh_min_night: whole(0, 100, 15),
  exh_max_day: whole(0, 100, 90),
  exh_max_night: whole(0, 100, 60),
  intake_trigger_temp: decimal(0, 40, 15),
  intake_min_day: whole(0, 100, 20),
  intake_min_night: whole(0, 100, 15),
  intake_max_day: whole(0, 100, 90),
  intake_max_night: whole(0, 100, 60),
  neg_pressure_enabled: flag(true),
  neg_pressure_value: whole(-50, 0, -10),
}

const LIGHT = {
  light_enabled: flag(true),
  light_on_h: whole(0, 23, 14),
  light_on_m: whole(0, 59, 30),
  light_off_h: whole(0, 23, 1),
  light_off_m: whole(0, 59, 0),
  dim_from: decimal(10, 40, 26),
  dim_to: decimal(10, 40, 30),
  overdrive_start: whole(0, 100, 100),
  overdrive_end: whole(0, 100, 1),
  restart_high: decimal(10, 40, 26),
  restart_low: decimal(10, 40, 30),
  cool_down: whole(0, 60, 15),
  sunrise_enabled: flag(),
  sunrise_minutes: whole(0, 59, 20),
  sunset_enabled: flag(),
  sunset_minutes: whole(0, 59, 20),
}

const GENERAL = {
  photo_level: whole(0, 100, 35),
  photo_switch: whole(0, 100, 50),
  photo_time: whole(0, 300, 60),
  lcd_brightness: whole(0, 100, 100),
  lcd_auto: flag(),
  display_dimm_time: whole(0, 255, 30),
  alarm_t1_max: decimal(10, 40, 33),
  alarm_t1_max_on: flag(),
  alarm_t1_min: decimal(10, 40, 16),
  alarm_t1_min_on: flag(),
  alarm_hum_max: whole(0, 100, 80),
  alarm_hum_max_on: flag(),
  alarm_hum_min: whole(0, 100, 40),
  alarm_hum_min_on: flag(),
  alarm_co2_max: whole(500, 5000, 3000),
  alarm_co2_max_on: flag(),
  alarm_t2_max: decimal(10, 40, 33),
  alarm_t2_max_on: flag(),
  alarm_t2_min: decimal(10, 40, 16),
  alarm_t2_min_on: flag(),
  cal_intake: whole(0, 25, 1),
  cal_exhaust: whole(0, 25, 1),
  cal_light: decimal(0, 25.5, 0),
  cal_t1: decimal(-0.5, 0.5, 0),
  cal_rh: whole(-10, 10, 0),
  cal_t2: decimal(-0.5, 0.5, 0),
  cal_co2: whole(-127, 127, 0),
}

export const EXITS = [1, 2, 3, 4] as const
export const TIMERS = Array.from({ length: 12 }, (_, index) => index + 1)

function exitRules(n: number): Record<string, Rule> {
  const warmth = (prefix: string) => ({
    [`${prefix}_heat_day`]: decimal(10, 40, 24),
    [`${prefix}_heat_night`]: decimal(10, 40, 20),
    [`${prefix}_heat_hyst`]: decimal(0.5, 10, 2),
    [`${prefix}_cool_day`]: decimal(10, 40, 26),
    [`${prefix}_cool_night`]: decimal(10, 40, 24),
    [`${prefix}_cool_hyst`]: decimal(1, 10, 2),
  })
  const rules: Record<string, Rule> = {
    [`e${n}_name`]: { kind: "text", longest: 20, start: "" },
    [`e${n}_func`]: choice("heat", "cool", "humify", "dehumify"),
    [`e${n}_manual_enabled`]: flag(),
    [`e${n}_profile`]: choice(
      "disabled",
      "manual",
      "fan_in",
      "fan_out",
      "co2_sensor",
      "water_sensor",
      "timer",
      "co2_valve",
    ),
    [`e${n}_waters_func`]: choice("heat", "cool"),
    ...warmth(`e${n}`),
    [`e${n}_hum_day`]: whole(0, 100, 60),
    [`e${n}_hum_night`]: whole(0, 100, 65),
    [`e${n}_hum_hyst`]: decimal(0.5, 20, 5),
    [`e${n}_deh_day`]: whole(0, 100, 70),
    [`e${n}_deh_night`]: whole(0, 100, 75),
    [`e${n}_deh_hyst`]: decimal(1.5, 12.5, 5),
    ...warmth(`e${n}_waters`),
    [`exit${n}_valve_enabled`]: flag(),
    [`exit${n}_valve_delay`]: whole(0, 60, 5),
  }
  for (const timer of TIMERS) {
    rules[`exit${n}_t${timer}_enabled`] = flag()
    for (const edge of ["on", "off"]) {
      rules[`exit${n}_t${timer}_${edge}_h`] = whole(0, 23, 0)
      rules[`exit${n}_t${timer}_${edge}_m`] = whole(0, 59, 0)
      rules[`exit${n}_t${timer}_${edge}_s`] = whole(0, 59, 0)
    }
  }
  return rules
}

const SETPOINT_RULES: Record<string, Rule> = Object.assign(
  {},
  CO2,
  FAN,
  LIGHT,
  GENERAL,
  ...EXITS.map(exitRules),
)

export const factorySettings = (): Values =>
  Object.fromEntries(Object.entries(SETPOINT_RULES).map(([key, rule]) => [key, rule.start]))

function fits(rule: Rule, value: unknown): boolean {
  switch (rule.kind) {
    case "flag":
      return typeof value === "boolean"
    case "choice":
      return rule.options.includes(value as string)
    case "text":
      return typeof value === "string" && value.length <= rule.longest
    case "number":
      return (
        typeof value === "number" &&
        value >= rule.min &&
        value <= rule.max &&
        (!rule.whole || Number.isInteger(value))
      )
  }
}

const ORDERED = [
  ["dim_from", "dim_to"],
  ["restart_high", "restart_low"],
  ["exh_min_day", "exh_max_day"],
  ["exh_min_night", "exh_max_night"],
] as const

export interface Refusal {
  key: string
  reason: string
}

/** What a controller would refuse in these changes, or nothing. */
export function refusalOf(changes: Record<string, unknown>, current: Values): Refusal | null {
  const keys = Object.keys(changes)
  if (keys.length === 0) return { key: "", reason: "No setpoints given" }
  for (const key of keys) {
    const rule = Object.hasOwn(SETPOINT_RULES, key) ? SETPOINT_RULES[key] : undefined
    if (!rule) return { key, reason: `Unknown setpoint ${key}` }
    if (!fits(rule, changes[key])) {
      return { key, reason: `${key} cannot be ${JSON.stringify(changes[key])}` }
    }
  }
  const next = { ...current, ...(changes as Values) }
  for (const [lower, upper] of ORDERED) {
    if ((lower in changes || upper in changes) && Number(next[lower]) >= Number(next[upper])) {
      return { key: lower, reason: `${lower} must be below ${upper}` }
    }
  }
  const dispersal = ["disperse_min", "disperse_sec", "co2_mode_enabled"]
  const seconds = Number(next.disperse_min) * 60 + Number(next.disperse_sec)
  return dispersal.some((key) => key in changes) && seconds < 1
    ? { key: "disperse_min", reason: "The dispersal must take at least one second" }
    : null
}

const NOT_APPLIED =
  /^(cool_down|cal_light|photo_\w+|start_(co2|fan)_enabled|intake_(min|max)_\w+|exit\d_valve_\w+)$/

/** The settings that a preset keeps and can put back. */
export const presetPayload = (values: Values): Values =>
  Object.fromEntries(Object.entries(values).filter(([key]) => !NOT_APPLIED.test(key)))
