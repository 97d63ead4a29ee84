import { type TextKey, useTranslation } from "@/i18n"

const LABELS = new Map<string, TextKey>(
  Object.entries({
    cool_down: "velkor_fan.light.cool_down",
    start_co2_enabled: "velkor_fan.co2.start_co2",
    start_fan_enabled: "velkor_fan.co2.start_fan",
  }),
)

const PHOTOSENSOR_LABELS = new Map<string, TextKey>(
  Object.entries({
    photo_level: "velkor_fan.general.photosensor_level",
    photo_switch: "velkor_fan.general.photosensor_switch_percent",
    photo_time: "velkor_fan.general.photosensor_switch_delay",
  }),
)

export function useIgnoredFieldLabel() {
  const { t } = useTranslation()
  return (key: string): string => {
    const label = LABELS.get(key)
    if (label) return t(label)
    const photosensor = PHOTOSENSOR_LABELS.get(key)
    if (photosensor) {
      return `${t("velkor_fan.general.photosensor_title")}: ${t(photosensor)}`
    }
    const [, exit, valve] = /^exit([1-4])_valve_(enabled|delay)$/.exec(key) ?? []
    if (!exit) return key
    const setting =
      valve === "enabled"
        ? t("velkor_fan.exits.valve_enabled_label")
        : t("velkor_fan.exits.valve_delay")
    return `${t("velkor_fan.exits.exit_label", { n: exit })}: ${setting}`
  }
}
