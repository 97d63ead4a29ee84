import { publicFile } from "@/core/config"
import type { TextKey } from "@/i18n"

export interface ExitOption {
  value: string
  /** Names its icon for who can't see it. */
  textKey: TextKey
  image?: string
  iconId?: number
}

const icon = (name: string) => publicFile(`/co2-fan-icons/${name}.png`)

/** In the order of the icon grid; the drop-down has its own. */
export const PROFILE_OPTIONS: readonly ExitOption[] = [
  {
    value: "fan_in",
    textKey: "velkor_fan.fan_in",
    image: icon("assign-fan-in"),
    iconId: 387,
  },
  {
    value: "fan_out",
    textKey: "velkor_fan.fan_out",
    image: icon("assign-fan-out"),
    iconId: 388,
  },
  {
    value: "manual",
    textKey: "velkor_fan.control.manual",
    image: icon("assign-manual"),
    iconId: 428,
  },
  {
    value: "co2_sensor",
    textKey: "velkor_fan.overview.sensor_1",
    image: icon("assign-sensor-1"),
    iconId: 405,
  },
  {
    value: "water_sensor",
    textKey: "velkor_fan.overview.temperature_sensor",
  },
  {
    value: "timer",
    textKey: "velkor_fan.exits.func_timer",
    image: icon("assign-timer"),
    iconId: 408,
  },
  {
    value: "co2_valve",
    textKey: "velkor_fan.exits.func_electric_valve",
    image: icon("assign-co2-valve"),
    iconId: 426,
  },
  { value: "disabled", textKey: "velkor_fan.exits.func_disabled" },
]

export const FUNCTION_OPTIONS: readonly ExitOption[] = [
  {
    value: "heat",
    textKey: "velkor_fan.exits.sensor_heat",
    image: icon("mode-heat"),
    iconId: 450,
  },
  {
    value: "cool",
    textKey: "velkor_fan.exits.sensor_cool",
    image: icon("mode-cool"),
    iconId: 452,
  },
  {
    value: "humify",
    textKey: "velkor_fan.exits.sensor_humidity",
    image: icon("mode-humidity"),
    iconId: 453,
  },
  {
    value: "dehumify",
    textKey: "velkor_fan.exits.sensor_dehumidifier",
    image: icon("mode-dehumidity"),
    iconId: 454,
  },
]
