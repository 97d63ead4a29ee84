import {
  CircleQuestionMark,
  Cpu,
  Droplets,
  type LucideIcon,
  Thermometer,
  Wind,
  Zap,
} from "lucide-react"
import { publicFile } from "@/core/config"

export interface DeviceLook {
  driver_type?: string | null
  device_type?: string | null
  dashboard_id?: string | null
  name?: string | null
}

const IMAGES = new Map([
  ["velkor_co2_fan_32a", publicFile("/device-icons/co2-fan-32.png")],
  ["velkor_fan_32a", publicFile("/device-icons/co2-fan-32.png")],
  ["velkor_morvik_ec", publicFile("/device-icons/velkor-morvik-ec.png")],
  ["velkor_morvik_ac_ec", publicFile("/device-icons/velkor-morvik-ac-ec.png")],
  ["tavrin_ac_ec", publicFile("/device-icons/tavrin-ulvam-co2-ac-ec-icon.png")],
])

const BY_DRIVER = new Map([
  ["mqtt_esp32s3", Cpu],
  ["wifi_device", Cpu],
])

const BY_TYPE = new Map([
  ["velkor_co2_fan_32a", Wind],
  ["esp32s3", Cpu],
])

const BY_NAME: [words: string[], icon: LucideIcon][] = [
  [["fan"], Wind],
  [["temp", "sensor"], Thermometer],
  [["hum"], Droplets],
  [["relay", "power"], Zap],
  [["co2"], Cpu],
]

const keyOf = (text: string | null | undefined) => text?.trim().toLowerCase() ?? ""

export function resolveDeviceImageUrl(dashboardId: string | null | undefined): string | undefined {
  return IMAGES.get(keyOf(dashboardId))
}

export function resolveDeviceFallbackIcon(device: DeviceLook): LucideIcon {
  const known = BY_DRIVER.get(keyOf(device.driver_type)) ?? BY_TYPE.get(keyOf(device.device_type))
  if (known) return known
  if (IMAGES.has(keyOf(device.dashboard_id))) return Wind
  const name = keyOf(device.name)
  const match = BY_NAME.find(([words]) => words.some((word) => name.includes(word)))
  return match?.[1] ?? CircleQuestionMark
}
