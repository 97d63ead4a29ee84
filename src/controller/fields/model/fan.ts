import { flag, number } from "./specs"

export const FAN_FIELD_SPECS = {
  fan_temp_day: number(10, 40, 0.5, 26),
  fan_temp_night: number(10, 40, 0.5, 22),
  fan_temp_hyst: number(0.5, 10, 0.5, 2),
  fan_hum_day: number(0, 100, 1, 65),
  fan_hum_night: number(0, 100, 1, 60),
  fan_hum_hyst: number(1, 30, 1, 5),
  exh_min_day: number(0, 100, 1, 20),
  exh_min_night: number(0, 100, 1, 20),
  exh_max_day: number(0, 100, 1, 100),
  exh_max_night: number(0, 100, 1, 80),
  intake_trigger_temp: number(0, 40, 0.5, 15),
  intake_min_day: number(0, 100, 1, 20),
  intake_min_night: number(0, 100, 1, 20),
  intake_max_day: number(0, 100, 1, 100),
  intake_max_night: number(0, 100, 1, 80),
  neg_pressure_enabled: flag(),
  neg_pressure_value: number(-50, 0, 1, -10),
}

/** Lower key first. */
export const FAN_ORDERED_PAIRS = [
  ["exh_min_day", "exh_max_day"],
  ["exh_min_night", "exh_max_night"],
] as const
