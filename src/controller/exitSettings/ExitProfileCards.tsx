import { exitProfileMeta, getExitProfile, type ThresholdGroup } from "@/controller/exits"
import { EXITS_FIELD_SPECS } from "@/controller/fields"
import { FieldColumns, infoSections, NumericSettingField, SettingsCard } from "@/controller/panel"
import { type TextKey, useTranslation } from "@/i18n"

const GROUPS: readonly { id: ThresholdGroup; title: [TextKey, string]; unit: string }[] = [
  { id: "heat", title: ["velkor_fan.exits.sensor_heat", "Heat"], unit: "°C" },
  { id: "cool", title: ["velkor_fan.exits.sensor_cool", "Cool"], unit: "°C" },
  { id: "hum", title: ["velkor_fan.exits.sensor_humidity", "Humidity"], unit: "%" },
  { id: "deh", title: ["velkor_fan.exits.sensor_dehumidifier", "Dehumidifier"], unit: "%" },
]

function groupsFor(mode: string | undefined, ofWater: boolean) {
  const { sections } = exitProfileMeta(mode)
  return GROUPS.filter(
    ({ id }) =>
      (sections.length === 0 || sections.includes(id)) &&
      (!ofWater || id === "heat" || id === "cool"),
  )
}

function boundsOf(key: string) {
  const spec = EXITS_FIELD_SPECS[key]
  return spec?.type === "number"
    ? { min: spec.min, max: spec.max, step: spec.step }
    : { min: 0, max: 100, step: 1 }
}

interface SensorSettingsCardProps {
  exitNum: number
  mode: string | undefined
  values: Readonly<Record<string, unknown>>
  onChange(key: string, value: number): void
  disabled: boolean
}

export function SensorSettingsCard(props: SensorSettingsCardProps) {
  const { exitNum, mode, values, onChange, disabled } = props
  const { t } = useTranslation()
  const ofWater = getExitProfile(values, exitNum) === "water_sensor"
  const prefix = ofWater ? `e${exitNum}_waters` : `e${exitNum}`
  const columns = [
    ["day", t("velkor_fan.exits.sensor_day", "Day")],
    ["night", t("velkor_fan.exits.sensor_night", "Night")],
    ["hyst", t("velkor_fan.exits.sensor_hysteresis", "Hysteresis")],
  ] as const
  return (
    <SettingsCard
      title={t("velkor_fan.exits.sensor_settings_title", "Sensor Settings")}
      info={{ sections: infoSections("exits.sensorSettings") }}
    >
      <p className="text-sm text-muted-foreground">
        {t(
          "velkor_fan.exits.sensor_settings_description",
          "Configure sensor thresholds for this exit output.",
        )}
      </p>
      {groupsFor(mode, ofWater).map(({ id, title, unit }) => (
        <section key={id} className="space-y-2">
          <h4 className="text-sm font-semibold">{t(...title)}</h4>
          <FieldColumns most={3}>
            {columns.map(([when, label]) => {
              const key = `${prefix}_${id}_${when}`
              return (
                <NumericSettingField
                  key={key}
                  name={key}
                  label={label}
                  unit={unit}
                  value={values[key] as number | undefined}
                  disabled={disabled}
                  onChange={(value) => onChange(key, value)}
                  {...boundsOf(key)}
                />
              )
            })}
          </FieldColumns>
        </section>
      ))}
    </SettingsCard>
  )
}

export function ValveSettingsCard() {
  const { t } = useTranslation()
  return (
    <SettingsCard
      title={t("velkor_fan.exits.valve_settings_title", "Valve Settings")}
      info={{ sections: infoSections("exits.valveSettings") }}
    >
      <p className="text-sm text-muted-foreground">
        {t("velkor_fan.control_unavailable", "This control is unavailable on this device.")}
      </p>
    </SettingsCard>
  )
}

export function ExitNotice({ title, text }: { title: string; text: string }) {
  return (
    <SettingsCard title={title}>
      <p className="text-sm text-muted-foreground">{text}</p>
    </SettingsCard>
  )
}
