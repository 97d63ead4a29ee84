import { EXIT_TIMER_COUNT } from "./exits"

export interface ExitTimer {
  enabled: boolean
  on_h: number
  on_m: number
  on_s: number
  off_h: number
  off_m: number
  off_s: number
}

export const EXIT_TIMER_FIELDS = [
  "enabled",
  "on_h",
  "on_m",
  "on_s",
  "off_h",
  "off_m",
  "off_s",
] as const

export const DISABLED_EXIT_TIMER: Readonly<ExitTimer> = {
  enabled: false,
  on_h: 0,
  on_m: 0,
  on_s: 0,
  off_h: 0,
  off_m: 0,
  off_s: 0,
}

type Values = Readonly<Record<string, unknown>>

export const exitTimerKey = (exit: number, timer: number, field: keyof ExitTimer) =>
  `exit${exit}_t${timer}_${field}`

function isTimerComplete(values: Values, exit: number, timer: number): boolean {
  return EXIT_TIMER_FIELDS.every((field) => {
    const value = values[exitTimerKey(exit, timer, field)]
    if (field === "enabled") return typeof value === "boolean"
    const max = field.endsWith("_h") ? 23 : 59
    return Number.isInteger(value) && (value as number) >= 0 && (value as number) <= max
  })
}

/** All 12 timers, or nothing: part of a schedule must not pass for the whole. */
export function parseExitTimerSchedule(
  values: Values | undefined,
  exit: number,
): ExitTimer[] | undefined {
  if (!values) return undefined
  const timers: ExitTimer[] = []
  for (let timer = 1; timer <= EXIT_TIMER_COUNT; timer++) {
    if (!isTimerComplete(values, exit, timer)) return undefined
    timers.push(
      Object.fromEntries(
        EXIT_TIMER_FIELDS.map((field) => [field, values[exitTimerKey(exit, timer, field)]]),
      ) as unknown as ExitTimer,
    )
  }
  return timers
}

export const timerForSave = (timer: ExitTimer): ExitTimer =>
  timer.enabled ? timer : { ...DISABLED_EXIT_TIMER }

export function buildExitTimerPayload(
  exit: number,
  timers: readonly ExitTimer[],
): Record<string, number | boolean> {
  if (timers.length !== EXIT_TIMER_COUNT) throw new Error("Timer schedule requires 12 timers")
  const payload: Record<string, number | boolean> = {}
  timers.forEach((timer, index) => {
    const sent = timerForSave(timer)
    for (const field of EXIT_TIMER_FIELDS)
      payload[exitTimerKey(exit, index + 1, field)] = sent[field]
  })
  return payload
}
