import { flag, number } from "./specs"

export const LIGHT_FIELD_SPECS = {
  light_enabled: flag(),
  light_on_h: number(0, 23, 1, 14),
  light_on_m: number(0, 59, 1, 30),
  light_off_h: number(0, 23, 1, 1),
  light_off_m: number(0, 59, 1, 0),
  dim_from: number(10, 40, 0.5, 26),
  dim_to: number(10, 40, 0.5, 30),
  overdrive_start: number(0, 100, 1, 100),
  overdrive_end: number(0, 100, 1, 1),
  restart_high: number(10, 40, 0.5, 26),
  restart_low: number(10, 40, 0.5, 30),
  cool_down: number(0, 60, 1, 15),
  sunrise_enabled: flag(),
  sunrise_minutes: number(0, 59, 1, 20),
  sunset_enabled: flag(),
  sunset_minutes: number(0, 59, 1, 20),
}

/**
 * Lower key first. The light goes off above `restart_low` and on again below `restart_high`, so
 * "high" is the lower temperature of the two.
 */
export const LIGHT_ORDERED_PAIRS = [
  ["dim_from", "dim_to"],
  ["restart_high", "restart_low"],
] as const
