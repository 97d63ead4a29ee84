import type { DeviceRecord } from "@/core/deviceApi"
import type { Translate } from "@/i18n"

/** The known controller types, in the order in which their sections stand. */
export const DEVICE_TYPE_LABELS: ReadonlyMap<string, string> = new Map([
  ["velkor_co2_fan_32a", "CO2 Fan 32A"],
  ["velkor_fan_32a", "CO2 Fan 32A"],
  ["velkor_morvik_ec", "Morvik EC"],
  ["velkor_morvik_ac_ec", "Morvik AC-EC"],
  ["tavrin_ac_ec", "Ulvam CO2 Controller AC-EC"],
  // Added by its code, which doesn't tell the model.
  ["co2_fan_controller", "CO2 Fan Controller"],
])

const OTHER_TYPES = "other"

export function sectionKeyOf(device: Pick<DeviceRecord, "dashboard_id" | "device_type">): string {
  const type = device.dashboard_id ?? device.device_type
  return type?.trim().toLowerCase() || OTHER_TYPES
}

export function sectionLabelOf(key: string): string {
  return DEVICE_TYPE_LABELS.get(key) ?? key
}

export function typeLabelOf(device: DeviceRecord, t: Translate): string {
  const key = sectionKeyOf(device)
  return key === OTHER_TYPES ? t("inventory.section_other") : sectionLabelOf(key)
}
