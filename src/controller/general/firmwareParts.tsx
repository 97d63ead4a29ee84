import { Cpu, type LucideIcon, Plug, Wifi } from "lucide-react"
import type { FwComponentId } from "@/controller/commands"
import type { TextKey } from "@/i18n"

interface FirmwarePart {
  key: FwComponentId
  label: [TextKey, string]
  Icon: LucideIcon
}

export const FIRMWARE_COMPONENTS: readonly FirmwarePart[] = [
  { key: "c3", label: ["velkor_fan.general.fw_wifi", "WiFi"], Icon: Wifi },
  { key: "f427", label: ["velkor_fan.general.fw_controller", "Controller"], Icon: Cpu },
  { key: "f030", label: ["velkor_fan.general.fw_outputs", "Outputs"], Icon: Plug },
]
