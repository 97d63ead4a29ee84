import { GENERAL_FIELD_SPECS, type GeneralValues, generalReportedSchema } from "@/controller/fields"
import {
  bindFields,
  CollapsiblePanelCard,
  NumericSettingField,
  pickValidFields,
  SettingsCard,
  type SettingsCardInputs,
  ToggleField,
} from "@/controller/panel"
import { useTranslation } from "@/i18n"
import { CalibrationCard, DisplayModeSection, OutputMinimumsTiles } from "./HardwareSections"

const ALARMS = [
  { key: "alarm_t1_max", label: "alarm_sensor1_temp_max", unit: "°C" },
  { key: "alarm_t1_min", label: "alarm_sensor1_temp_min", unit: "°C" },
  { key: "alarm_hum_max", label: "alarm_humidity_max", unit: "%" },
  { key: "alarm_hum_min", label: "alarm_humidity_min", unit: "%" },
  { key: "alarm_co2_max", label: "alarm_co2_max", unit: "ppm" },
  { key: "alarm_t2_max", label: "alarm_sensor2_temp_max", unit: "°C" },
  { key: "alarm_t2_min", label: "alarm_sensor2_temp_min", unit: "°C" },
] as const

/** Shows the alarms too, which a preset holds though the live tab doesn't edit them. */
export function GeneralPreview({ payload }: { payload: Readonly<Record<string, unknown>> }) {
  const { t } = useTranslation()
  const cards: SettingsCardInputs<GeneralValues> = {
    values: pickValidFields(payload, generalReportedSchema.shape),
    onChange: () => {},
    disabled: true,
  }
  const { numeric, toggle } = bindFields(GENERAL_FIELD_SPECS, cards)
  return (
    <>
      <CollapsiblePanelCard
        defaultOpen
        title={t("velkor_fan.general.system_card_title", "Display settings")}
      >
        <DisplayModeSection {...cards} />
      </CollapsiblePanelCard>
      <CollapsiblePanelCard
        defaultOpen
        title={t("velkor_fan.general.min_outputs_title", "Output minimums")}
      >
        <OutputMinimumsTiles {...cards} />
      </CollapsiblePanelCard>
      <CollapsiblePanelCard
        defaultOpen
        title={t("velkor_fan.general.section_calibration", "Calibration")}
      >
        <CalibrationCard {...cards} />
      </CollapsiblePanelCard>
      <SettingsCard title={t("velkor_fan.general.alarms_title", "Alarms")}>
        {ALARMS.map(({ key, label, unit }) => {
          const name = t(`velkor_fan.general.${label}`)
          return (
            <div key={key} className="grid grid-cols-[1fr_7rem] items-center gap-3">
              <ToggleField {...toggle(`${key}_on`)} label={name} />
              <NumericSettingField {...numeric(key)} label={name} unit={unit} layout="inline" />
            </div>
          )
        })}
      </SettingsCard>
    </>
  )
}
