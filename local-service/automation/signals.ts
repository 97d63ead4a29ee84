import type { FlowNode } from "./flows"

export type Signal = number | boolean | undefined
type Settings = Record<string, unknown>

/** What a function sees of the world at one moment. */
export interface Moment {
  node: FlowNode
  /** The node's settings over the function's defaults. */
  settings: Settings
  now: number
  /** All signals at a port; only gates get several. */
  inputs: (port: string) => Signal[]
  /** Kept from one moment to the next. */
  memory: { on?: boolean; input?: boolean; since?: number }
}

const minutesOf = (time: unknown) => secondsOf(time) / 60
function secondsOf(time: unknown): number {
  const [hours = 0, minutes = 0, seconds = 0] = String(time).split(":").map(Number)
  return hours * 3600 + minutes * 60 + seconds
}

function secondOfDay(now: number): number {
  const clock = new Date(now)
  return clock.getHours() * 3600 + clock.getMinutes() * 60 + clock.getSeconds()
}

function isWithin(now: number, from: unknown, to: unknown): boolean {
  const [start, end, at] = [secondsOf(from), secondsOf(to), secondOfDay(now)]
  return start <= end ? at >= start && at < end : at >= start || at < end
}

/** On below the lower limit, off above the upper one, and as it was between them. */
function twoLimits(memory: Moment["memory"], value: number, on: number, off: number): boolean {
  if (on < off ? value <= on : value >= on) memory.on = true
  else if (on < off ? value >= off : value <= off) memory.on = false
  return memory.on ?? false
}

const GATES: Record<string, (signals: boolean[]) => boolean> = {
  AND: (signals) => signals.every(Boolean),
  OR: (signals) => signals.some(Boolean),
  XOR: (signals) => signals.filter(Boolean).length % 2 === 1,
}

function gate(kind: string, signals: boolean[]): boolean {
  if (kind === "NOT") return !signals[0]
  const plain = GATES[kind]
  if (plain) return plain(signals)
  return !GATES[kind === "XNOR" ? "XOR" : kind.slice(1)]?.(signals)
}

/** The value at each output of a function. Dosing and dimming are left at their simplest. */
export const FUNCTIONS: Record<string, (moment: Moment) => Record<string, Signal>> = {
  "logic.compare"({ settings, inputs, memory }) {
    const value = inputs("in")[0]
    if (value === undefined) return {}
    const [limit, margin] = [Number(settings.threshold), Number(settings.hysteresis)]
    const isBelow = settings.subtype === "less_than"
    const reading = Number(value)
    if (margin === 0) return { out: isBelow ? reading < limit : reading > limit }
    return { out: twoLimits(memory, reading, limit, limit + (isBelow ? margin : -margin)) }
  },
  "logic.gate": ({ settings, inputs }) => ({
    out: gate(String(settings.subtype ?? "AND"), inputs("in").map(Boolean)),
  }),
  "logic.changer"({ inputs, memory }) {
    const input = Boolean(inputs("in")[0])
    if (input && !memory.input) memory.on = !memory.on
    memory.input = input
    return { out: memory.on ?? false }
  },
  "logic.delay"({ settings, inputs, memory, now }) {
    const input = Boolean(inputs("in")[0])
    if (input !== memory.input) Object.assign(memory, { input, since: now })
    const waits = settings.subtype === "off_fall" ? !input : input
    const isOver = now - (memory.since ?? now) >= secondsOf(settings.delay) * 1000
    if (!waits || isOver) memory.on = input
    return { out: memory.on ?? false }
  },
  "logic.thermostat"({ settings, inputs, memory, now }) {
    const [value, outside] = [inputs("sensor")[0], inputs("outside")[0]]
    if (value === undefined) return {}
    const isDay = isWithin(now, settings.day_start, settings.day_end)
    const part = settings._mode === "DIA_NOCHE" ? (isDay ? "_day" : "_night") : ""
    const target = Number(settings[`target${part}`])
    const margin = Number(settings[`hysteresis${part}`])
    const raises = ["heater", "humidifier"].includes(String(settings.subtype))
    const wanted = twoLimits(memory, Number(value), target + (raises ? -margin : margin), target)
    const isWorthIt =
      settings.subtype !== "free_cooling" ||
      (outside !== undefined &&
        Number(value) - Number(outside) >= Number(settings.diff_inside_outside))
    return { out: wanted && isWorthIt }
  },
  "logic.co2_controller"({ settings, inputs, memory }) {
    const [co2, temp, humidity] = ["co2", "temp", "humidity"].map((port) => inputs(port)[0])
    if (co2 === undefined) return {}
    const target = Number(settings.target)
    const wanted = twoLimits(memory, Number(co2), target - Number(settings.hysteresis), target)
    const tooHot = Number(temp ?? 0) > Number(settings.temp_max_co2)
    const tooDamp = Number(humidity ?? 0) > Number(settings.hum_max_co2)
    const dosing = wanted && !tooHot && !tooDamp
    return { co2_relay: dosing, fan_out: Number(dosing ? settings.min_speed : settings.max_speed) }
  },
  "logic.fan"({ settings, inputs, now }) {
    const isDay = isWithin(now, settings.day_start, settings.day_end)
    const state = isDay ? "active" : "idle"
    const part = settings._mode === "DIA_NOCHE" ? (isDay ? "_day" : "_night") : ""
    const [least, most] = [settings[`min_speed${part}`], settings[`max_speed${part}`]].map(Number)
    const need = (port: string, key: string) => {
      const [value] = inputs(port)
      const above = Number(value) - Number(settings[`${state}_${key}_set`])
      return value === undefined ? 0 : above / Number(settings[`${state}_${key}_hyst`])
    }
    const share = Math.min(1, Math.max(0, need("temp", "temp"), need("humidity", "hum")))
    const isIdle = share === 0 && !settings.keep_min_speed
    const outtake = isIdle ? 0 : Math.round(least! + (most! - least!) * share)
    const suction = 1 - Number(settings.neg_pressure) / 100
    return { outtake, intake: Math.round(outtake * suction) }
  },
  "logic.lighting"({ settings, inputs, now }) {
    const isHot = Number(inputs("temperature")[0] ?? 0) >= Number(settings.shutdown)
    const isLit = !isHot && isWithin(now, settings.timer_on, settings.timer_off)
    return { out: Number(isLit ? settings.set_max : settings.set_min) }
  },
  "logic.speed_controller": ({ settings, inputs }) =>
    inputs("in")[0]
      ? { outtake: Number(settings.exhaust), intake: Number(settings.intake) }
      : { outtake: 0, intake: 0 },
  "schedule.window": ({ settings, now }) => ({
    out: (settings.ranges as string[]).some((range) => {
      const [from, to] = range.split("-")
      return to !== undefined && isWithin(now, from, to)
    }),
  }),
  "schedule.impulse"({ settings, now }) {
    const every = minutesOf(settings.active_interval) * 60_000
    return { out: every > 0 && now % every < secondsOf(settings.active_impulse) * 1000 }
  },
}
