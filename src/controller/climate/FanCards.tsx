import { Fragment } from "react"
import { FAN_FIELD_SPECS, type FanValues } from "@/controller/fields"
import {
  ACCENTS,
  bindFields,
  CardColumns,
  FieldMatrix,
  infoSections,
  NumericSettingField,
  RowName,
  SettingRow,
  SettingsCard,
  type SettingsCardInputs,
  ToggleField,
} from "@/controller/panel"
import { InfoPopover } from "@/core/ui"
import { useTranslation } from "@/i18n"

type CardInputs = SettingsCardInputs<FanValues>

export function FanCards(props: CardInputs) {
  return (
    <CardColumns>
      <FanSetpointsCard {...props} />
      <ExhaustSpeedCard {...props} />
      <IntakePressureCard {...props} />
    </CardColumns>
  )
}

function FanSetpointsCard(props: CardInputs) {
  const { t } = useTranslation()
  const { numeric } = bindFields(FAN_FIELD_SPECS, props)
  const columns = [
    { when: "day", head: t("velkor_fan.fan.day", "Day") },
    { when: "night", head: t("velkor_fan.fan.night", "Night") },
    { when: "hyst", head: t("velkor_fan.fan.hysteresis", "Hysteresis") },
  ] as const
  const rows = [
    {
      kind: "temp",
      unit: "°C",
      label: t("velkor_fan.fan.row_temp", "Temp."),
      row: t("velkor_fan.temperature", "Temperature"),
      info: t("velkor_fan.fan.temperature_settings", "Fan Temperature Settings"),
      topic: "fan.temperature",
    },
    {
      kind: "hum",
      unit: "%",
      label: t("velkor_fan.humidity", "Humidity"),
      row: t("velkor_fan.humidity", "Humidity"),
      info: t("velkor_fan.fan.humidity_settings", "Fan Humidity Settings"),
      topic: "fan.humidity",
    },
  ] as const
  return (
    <SettingsCard title={t("velkor_fan.fan.setpoints_title", "Day / night setpoints")}>
      <FieldMatrix columns={columns.length} heads={columns.map(({ head }) => head)}>
        {rows.map(({ kind, unit, label, row, info, topic }) => (
          <Fragment key={kind}>
            <RowName>
              {label}
              <InfoPopover title={info} sections={infoSections(topic)} />
            </RowName>
            {columns.map(({ when, head }) => (
              <NumericSettingField
                key={when}
                {...numeric(`fan_${kind}_${when}`)}
                label={head}
                ariaLabel={t("velkor_fan.fan.cell_aria", "{{row}} · {{col}}", { row, col: head })}
                unit={unit}
                layout="inline"
              />
            ))}
          </Fragment>
        ))}
      </FieldMatrix>
    </SettingsCard>
  )
}

function ExhaustSpeedCard(props: CardInputs) {
  const { t } = useTranslation()
  const { numeric } = bindFields(FAN_FIELD_SPECS, props)
  const min = t("velkor_fan.fan.min", "Min")
  const max = t("velkor_fan.fan.max", "Max")
  const rows = [
    {
      when: "day",
      label: t("velkor_fan.fan.day", "Day"),
      fields: [
        { end: "min", head: min, name: t("velkor_fan.fan.min_day", "Min Day") },
        { end: "max", head: max, name: t("velkor_fan.fan.max_day", "Max Day") },
      ],
    },
    {
      when: "night",
      label: t("velkor_fan.fan.night", "Night"),
      fields: [
        { end: "min", head: min, name: t("velkor_fan.fan.min_night", "Min Night") },
        { end: "max", head: max, name: t("velkor_fan.fan.max_night", "Max Night") },
      ],
    },
  ] as const
  return (
    <SettingsCard
      title={t("velkor_fan.fan.exhaust_speed", "Exhaust Fan Speed")}
      info={{ sections: infoSections("fan.exhaust") }}
    >
      <FieldMatrix columns={2} heads={[min, max]}>
        {rows.map(({ when, label, fields }) => (
          <Fragment key={when}>
            <RowName>{label}</RowName>
            {fields.map(({ end, head, name }) => (
              <NumericSettingField
                key={end}
                {...numeric(`exh_${end}_${when}`)}
                label={head}
                ariaLabel={name}
                unit="%"
                layout="inline"
              />
            ))}
          </Fragment>
        ))}
      </FieldMatrix>
    </SettingsCard>
  )
}

function IntakePressureCard(props: CardInputs) {
  const { t } = useTranslation()
  const { numeric, toggle } = bindFields(FAN_FIELD_SPECS, props)
  const trigger = t("velkor_fan.fan.intake_trigger_label", "Exhaust stops at or below")
  const pressure = t("velkor_fan.fan.negative_pressure", "Negative Pressure")
  const relative = t("velkor_fan.fan.intake_fan", "Intake relative to exhaust")
  return (
    <SettingsCard
      title={t("velkor_fan.fan.intake_work", "Intake & cold protection")}
      info={{ sections: infoSections("fan.intake") }}
    >
      <ToggleField
        {...toggle("neg_pressure_enabled")}
        label={t("velkor_fan.fan.negative_pressure_enabled", "Intake enabled at minimum speed")}
        accent={ACCENTS.fan}
      />
      <SettingRow label={trigger}>
        <NumericSettingField
          {...numeric("intake_trigger_temp")}
          label={trigger}
          unit="°C"
          layout="inline"
        />
      </SettingRow>
      <SettingRow
        label={pressure}
        sublabel={relative}
        info={<InfoPopover title={pressure} sections={infoSections("fan.negativePressure")} />}
      >
        <NumericSettingField
          {...numeric("neg_pressure_value")}
          label={relative}
          unit="%"
          layout="inline"
          normalizeOnBlur
        />
      </SettingRow>
    </SettingsCard>
  )
}
