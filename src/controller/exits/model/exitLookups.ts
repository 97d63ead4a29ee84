import { EXIT_TIMER_COUNT, EXIT_TIMER_FIELDS, exitTimerKey } from "@/controller/fields"
import { type ExitProfileMeta, exitProfileMeta } from "./profileTable"

type Values = Readonly<Record<string, unknown>>

export interface ExitInfo {
  exitNum: number
  mode: string | undefined
  routingKey: string | undefined
  modeMeta: ExitProfileMeta
  timerCount: number
  valveEnabled: boolean | undefined
}

export const getExitProfile = (values: Values, n: number) =>
  values[`e${n}_profile`] as string | undefined

export const exitFunctionKey = (values: Values, n: number) =>
  getExitProfile(values, n) === "water_sensor" ? `e${n}_waters_func` : `e${n}_func`

export const getExitFunction = (values: Values, n: number) =>
  values[exitFunctionKey(values, n)] as string | undefined

/** The highest timer slot in use; never 0, so that there is always one to fill in. */
export function exitTimerCount(values: Values, n: number): number {
  for (let slot = EXIT_TIMER_COUNT; slot > 1; slot--) {
    const used = EXIT_TIMER_FIELDS.some((field) => {
      const value = values[exitTimerKey(n, slot, field)]
      return field === "enabled" ? Boolean(value) : typeof value === "number" && value !== 0
    })
    if (used) return slot
  }
  return 1
}

export function getExitInfo(values: Values, n: number): ExitInfo {
  const routingKey = getExitProfile(values, n)
  return {
    exitNum: n,
    mode: getExitFunction(values, n),
    routingKey,
    modeMeta: exitProfileMeta(routingKey),
    timerCount: exitTimerCount(values, n),
    valveEnabled: values[`exit${n}_valve_enabled`] as boolean | undefined,
  }
}
