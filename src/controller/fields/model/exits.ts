import type { FieldSpec } from "@/core/ui"
import { choice, flag, number } from "./specs"

export type ExitNumber = 1 | 2 | 3 | 4
export const EXIT_NUMBERS: readonly ExitNumber[] = [1, 2, 3, 4]
export const EXIT_TIMER_COUNT = 12

const EXIT_FUNCTION_OPTIONS = ["heat", "cool", "humify", "dehumify"] as const
export const EXIT_PROFILE_OPTIONS = [
  "disabled",
  "manual",
  "fan_in",
  "fan_out",
  "co2_sensor",
  "water_sensor",
  "timer",
  "co2_valve",
] as const

const heating = (key: string) => ({
  [`${key}_day`]: number(10, 40, 0.5, 24),
  [`${key}_night`]: number(10, 40, 0.5, 20),
  [`${key}_hyst`]: number(0.5, 10, 0.5, 2),
})

const cooling = (key: string) => ({
  [`${key}_day`]: number(10, 40, 0.5, 26),
  [`${key}_night`]: number(10, 40, 0.5, 24),
  [`${key}_hyst`]: number(1, 10, 0.5, 2),
})

const timer = (key: string) => ({
  [`${key}_enabled`]: flag(),
  [`${key}_on_h`]: number(0, 23, 1, 0),
  [`${key}_on_m`]: number(0, 59, 1, 0),
  [`${key}_on_s`]: number(0, 59, 1, 0),
  [`${key}_off_h`]: number(0, 23, 1, 0),
  [`${key}_off_m`]: number(0, 59, 1, 0),
  [`${key}_off_s`]: number(0, 59, 1, 0),
})

export function exitFieldSpecs(n: number): Record<string, FieldSpec> {
  const specs: Record<string, FieldSpec> = {
    [`e${n}_func`]: choice(EXIT_FUNCTION_OPTIONS, "heat"),
    [`e${n}_manual_enabled`]: flag(),
    [`e${n}_profile`]: choice(EXIT_PROFILE_OPTIONS, "disabled"),
    [`e${n}_waters_func`]: choice(["heat", "cool"], "heat"),
    ...heating(`e${n}_heat`),
    ...cooling(`e${n}_cool`),
    [`e${n}_hum_day`]: number(0, 100, 1, 60),
    [`e${n}_hum_night`]: number(0, 100, 1, 65),
    [`e${n}_hum_hyst`]: number(0.5, 20, 0.5, 5),
    [`e${n}_deh_day`]: number(0, 100, 1, 70),
    [`e${n}_deh_night`]: number(0, 100, 1, 75),
    [`e${n}_deh_hyst`]: number(1.5, 12.5, 0.5, 5),
    ...heating(`e${n}_waters_heat`),
    ...cooling(`e${n}_waters_cool`),
    [`exit${n}_valve_enabled`]: flag(),
    [`exit${n}_valve_delay`]: number(0, 60, 1, 5),
  }
  for (let k = 1; k <= EXIT_TIMER_COUNT; k++) Object.assign(specs, timer(`exit${n}_t${k}`))
  return specs
}

export const EXITS_FIELD_SPECS: Record<string, FieldSpec> = Object.assign(
  {},
  ...EXIT_NUMBERS.map(exitFieldSpecs),
)

export const exitNameKey = (n: number) => `e${n}_name`
export const EXIT_NAME_KEYS: readonly string[] = EXIT_NUMBERS.map(exitNameKey)
