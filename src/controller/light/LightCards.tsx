import { Sunrise, Sunset } from "lucide-react"
import { Fragment } from "react"
import { LIGHT_FIELD_SPECS, type LightValues } from "@/controller/fields"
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
import { useTranslation } from "@/i18n"

type CardInputs = SettingsCardInputs<LightValues>

export function LightCards(props: CardInputs) {
  return (
    <CardColumns>
      <LightTimerCard {...props} />
      <LightDimmingCard {...props} />
      <SunriseCard {...props} />
    </CardColumns>
  )
}

function LightTimerCard(props: CardInputs) {
  const { t } = useTranslation()
  const { numeric, toggle } = bindFields(LIGHT_FIELD_SPECS, props)
  const rows = [
    {
      moment: "on",
      label: t("velkor_fan.light.on_label", "On"),
      hour: t("velkor_fan.light.on_hour", "ON Hour"),
      minute: t("velkor_fan.light.on_minute", "ON Minute"),
    },
    {
      moment: "off",
      label: t("velkor_fan.light.off_label", "Off"),
      hour: t("velkor_fan.light.off_hour", "OFF Hour"),
      minute: t("velkor_fan.light.off_minute", "OFF Minute"),
    },
  ] as const
  return (
    <SettingsCard
      title={t("velkor_fan.light.control_title", "Light control")}
      info={{
        title: t("velkor_fan.light.timer_settings", "Light Timer Settings"),
        sections: infoSections("light.timer"),
      }}
      action={
        <ToggleField
          {...toggle("light_enabled")}
          label=""
          ariaLabel={t("velkor_fan.light_control_enabled", "Control de luz activado")}
          accent={ACCENTS.light}
        />
      }
    >
      {rows.map(({ moment, label, hour, minute }) => (
        <SettingRow
          key={moment}
          label={label}
          sublabel={t("velkor_fan.light.hour_minute", "hour : minute")}
        >
          <NumericSettingField {...numeric(`light_${moment}_h`)} label={hour} layout="inline" />
          <span aria-hidden="true" className="self-center font-semibold">
            :
          </span>
          <NumericSettingField {...numeric(`light_${moment}_m`)} label={minute} layout="inline" />
        </SettingRow>
      ))}
    </SettingsCard>
  )
}

function LightDimmingCard(props: CardInputs) {
  const { t } = useTranslation()
  const { numeric } = bindFields(LIGHT_FIELD_SPECS, props)
  const rows = [
    {
      row: t("velkor_fan.light.row_dim", "Dim"),
      unit: "°C",
      fields: [
        [
          "dim_from",
          t("velkor_fan.light.from", "From"),
          t("velkor_fan.light.dim_from", "Dim From"),
        ],
        ["dim_to", t("velkor_fan.light.to", "To"), t("velkor_fan.light.dim_to", "Dim To")],
      ],
    },
    {
      row: t("velkor_fan.light.row_light", "Light"),
      unit: "%",
      fields: [
        [
          "overdrive_start",
          t("velkor_fan.light.max", "Max"),
          t("velkor_fan.light.dim_max_percent", "Max Light"),
        ],
        [
          "overdrive_end",
          t("velkor_fan.light.min", "Min"),
          t("velkor_fan.light.dim_min_percent", "Min Light"),
        ],
      ],
    },
    {
      row: t("velkor_fan.light.row_overheat", "Overheat"),
      unit: "°C",
      fields: [
        [
          "restart_low",
          t("velkor_fan.light.off_at", "Off at"),
          t("velkor_fan.light.overheat_stop", "Overheat Stop"),
        ],
        [
          "restart_high",
          t("velkor_fan.light.on_at", "On at"),
          t("velkor_fan.light.restart", "Restart"),
        ],
      ],
    },
  ] as const
  return (
    <SettingsCard
      title={t("velkor_fan.light.dimming", "Light Dimming")}
      info={{ sections: infoSections("light.dimming") }}
    >
      <FieldMatrix columns={2}>
        {rows.map(({ row, unit, fields }) => (
          <Fragment key={row}>
            <RowName>
              {row}
              <span className="text-xs font-normal text-muted-foreground">{unit}</span>
            </RowName>
            {fields.map(([key, label, name]) => (
              <NumericSettingField
                key={key}
                {...numeric(key)}
                label={label}
                ariaLabel={name}
                unit={unit}
              />
            ))}
          </Fragment>
        ))}
      </FieldMatrix>
    </SettingsCard>
  )
}

function SunriseCard(props: CardInputs) {
  const { t } = useTranslation()
  const { numeric, toggle } = bindFields(LIGHT_FIELD_SPECS, props)
  const rows = [
    {
      moment: "sunrise",
      Icon: Sunrise,
      label: t("velkor_fan.light.sunrise_label", "Sunrise"),
      duration: t("velkor_fan.light.sunrise_duration", "Sunrise duration"),
      // A report of 0 is shown, but a sunrise without a duration can't be asked for.
      limits: { min: 1 },
    },
    {
      moment: "sunset",
      Icon: Sunset,
      label: t("velkor_fan.light.sunset_label", "Sunset"),
      duration: t("velkor_fan.light.sunset_duration", "Sunset duration"),
      limits: {},
    },
  ] as const
  return (
    <SettingsCard
      title={t("velkor_fan.light.sunrise_sunset", "Sunrise / Sunset")}
      info={{ sections: infoSections("light.sunrise") }}
    >
      {rows.map(({ moment, Icon, label, duration, limits }) => (
        <SettingRow
          key={moment}
          icon={<Icon aria-hidden="true" className="size-5 text-warn" />}
          label={label}
          action={
            <ToggleField
              {...toggle(`${moment}_enabled`)}
              label=""
              ariaLabel={label}
              accent={ACCENTS.light}
            />
          }
        >
          <NumericSettingField
            {...numeric(`${moment}_minutes`)}
            {...limits}
            label={t("velkor_fan.light.sunset_sunrise_duration", "Duration")}
            ariaLabel={duration}
            unit="min"
            layout="inline"
          />
        </SettingRow>
      ))}
    </SettingsCard>
  )
}
