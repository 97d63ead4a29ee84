import { publicFile } from "@/core/config"
import type { TextKey } from "@/i18n"

export interface ExitOption {
  value: string
  label: string
  textKey: TextKey
  image?: string
  iconId?: number
}

const icon = (name: string) => publicFile(`/co2-fan-icons/${name}.png`)

/** In the order of the icon grid; the drop-down has its own. */
export const PROFILE_OPTIONS: readonly ExitOption[] = [
  {
    value: "fan_in",
    label: "Fan In",
    textKey: "velkor_fan.fan_in",
    image: icon("assign-fan-in"),
    iconId: 387,
  },
  {
    value: "fan_out",
    label: "Fan Out",
    textKey: "velkor_fan.fan_out",
    image: icon("assign-fan-out"),
    iconId: 388,
  },
  {
    value: "manual",
    label: "Manual",
    textKey: "velkor_fan.control.manual",
    image: icon("assign-manual"),
    iconId: 428,
  },
  {
    value: "co2_sensor",
    label: "CO₂ Sensor",
    textKey: "velkor_fan.overview.sensor_1",
    image: icon("assign-sensor-1"),
    iconId: 405,
  },
  {
    value: "water_sensor",
    label: "Water Sensor",
    textKey: "velkor_fan.overview.temperature_sensor",
  },
  {
    value: "timer",
    label: "Timer",
    textKey: "velkor_fan.exits.func_timer",
    image: icon("assign-timer"),
    iconId: 408,
  },
  {
    value: "co2_valve",
    label: "CO₂ Valve",
    textKey: "velkor_fan.exits.func_electric_valve",
    image: icon("assign-co2-valve"),
    iconId: 426,
  },
  { value: "disabled", label: "Disabled", textKey: "velkor_fan.exits.func_disabled" },
]

export const FUNCTION_OPTIONS: readonly ExitOption[] = [
  {
    value: "heat",
    label: "Heat",
    textKey: "velkor_fan.exits.sensor_heat",
    image: icon("mode-heat"),
    iconId: 450,
  },
  {
    value: "cool",
    label: "Cool",
    textKey: "velkor_fan.exits.sensor_cool",
    image: icon("mode-cool"),
    iconId: 452,
  },
  {
    value: "humify",
    label: "Humidify",
    textKey: "velkor_fan.exits.sensor_humidity",
    image: icon("mode-humidity"),
    iconId: 453,
  },
  {
    value: "dehumify",
    label: "Dehumidify",
    textKey: "velkor_fan.exits.sensor_dehumidifier",
    image: icon("mode-dehumidity"),
    iconId: 454,
  },
]
