import { History } from "lucide-react"
import type { ReactNode } from "react"
import { useNavigate } from "react-router"
import { CO2_FIELD_SPECS, type Co2Values } from "@/controller/fields"
import {
  bindFields,
  CardColumns,
  FieldColumns,
  infoSections,
  NumericSettingField,
  SettingRow,
  SettingsCard,
  type SettingsCardInputs,
  ToggleField,
} from "@/controller/panel"
import { useTranslation } from "@/i18n"

type CardInputs = SettingsCardInputs<Co2Values>

interface Co2CardsProps extends CardInputs {
  /** Given where each setting's history can be opened. */
  deviceId?: string
}

export function Co2Cards({ deviceId, ...inputs }: Co2CardsProps) {
  const { t } = useTranslation()
  const { toggle } = bindFields(CO2_FIELD_SPECS, inputs)
  return (
    <CardColumns>
      <Co2SetpointCard
        {...inputs}
        deviceId={deviceId}
        headerToggle={
          <ToggleField
            {...toggle("co2_mode_enabled")}
            label=""
            ariaLabel={t("velkor_fan.co2_mode", "Modo CO₂")}
          />
        }
      />
      <DispersalCard {...inputs} />
      <ResumeCo2Card {...inputs} />
      <StartVentilationCard {...inputs} />
      <StopFanTimeCard {...inputs} />
      <RoomSettingsCard {...inputs} />
    </CardColumns>
  )
}

function Co2SetpointCard(props: Co2CardsProps & { headerToggle: ReactNode }) {
  const { t } = useTranslation()
  const { numeric } = bindFields(CO2_FIELD_SPECS, props)
  const { deviceId } = props
  const target = t("velkor_fan.co2.setpoint", "CO₂ Setpoint")
  const hysteresis = t("velkor_fan.co2.hysteresis", "Hysteresis")
  const link = (key: string, label: string) =>
    deviceId && <ActivityLinkButton deviceId={deviceId} settingKey={key} label={label} />
  return (
    <SettingsCard
      title={t("velkor_fan.co2_mode", "Modo CO₂")}
      info={{ title: target, sections: infoSections("co2.setpoint") }}
      action={props.headerToggle}
    >
      <FieldColumns most={2}>
        <NumericSettingField
          {...numeric("co2_setpoint")}
          label={target}
          unit="ppm"
          activityAction={link("co2_setpoint", target)}
        />
        <NumericSettingField
          {...numeric("co2_hysteresis")}
          label={hysteresis}
          unit="ppm"
          normalizeOnBlur
          activityAction={link("co2_hysteresis", hysteresis)}
        />
      </FieldColumns>
    </SettingsCard>
  )
}

function ActivityLinkButton(props: { deviceId: string; settingKey: string; label: string }) {
  const { t } = useTranslation()
  const navigate = useNavigate()
  const name = t("activity.view_control", "View activity for {{control}}", { control: props.label })
  function open() {
    const query = new URLSearchParams({
      activity: "1",
      deviceId: props.deviceId,
      controlId: props.settingKey,
    })
    navigate(`/history?${query}`)
  }
  return (
    <button
      type="button"
      aria-label={name}
      title={name}
      onClick={open}
      className="touch-target text-muted-foreground"
    >
      <History aria-hidden="true" className="size-4" />
    </button>
  )
}

function DispersalCard(props: CardInputs) {
  const { t } = useTranslation()
  const { numeric } = bindFields(CO2_FIELD_SPECS, props)
  return (
    <SettingsCard
      title={t("velkor_fan.co2.dispersal", "CO₂ Dispersal")}
      info={{ sections: infoSections("co2.dispersal") }}
    >
      <FieldColumns most={3}>
        <NumericSettingField
          {...numeric("disperse_min")}
          label={t("velkor_fan.co2.minutes", "Minutes")}
          unit="min"
        />
        <NumericSettingField
          {...numeric("disperse_sec")}
          label={t("velkor_fan.co2.seconds", "Seconds")}
          unit="s"
        />
        <NumericSettingField
          {...numeric("disperse_attempts")}
          label={t("velkor_fan.co2.attempts", "Attempts")}
        />
      </FieldColumns>
    </SettingsCard>
  )
}

interface ConditionRowsProps extends CardInputs {
  prefix: "start_co2" | "start_fan"
}

function ConditionRows({ prefix, ...inputs }: ConditionRowsProps) {
  const { t } = useTranslation()
  const { numeric, toggle } = bindFields(CO2_FIELD_SPECS, inputs)
  const temperature = t("velkor_fan.co2.by_temperature", "By Temperature")
  const humidity = t("velkor_fan.co2.by_humidity", "By Humidity")
  const countdown = t("velkor_fan.co2.by_time", "Countdown")
  return (
    <>
      <SettingRow
        label={temperature}
        action={<ToggleField {...toggle(`${prefix}_temp_on`)} label="" ariaLabel={temperature} />}
      >
        <NumericSettingField
          {...numeric(`${prefix}_temp`)}
          label={temperature}
          unit="°C"
          layout="inline"
        />
      </SettingRow>
      <SettingRow
        label={humidity}
        action={<ToggleField {...toggle(`${prefix}_hum_on`)} label="" ariaLabel={humidity} />}
      >
        <NumericSettingField
          {...numeric(`${prefix}_hum`)}
          label={humidity}
          unit="%"
          layout="inline"
        />
      </SettingRow>
      <SettingRow
        label={countdown}
        action={<ToggleField {...toggle(`${prefix}_time_on`)} label="" ariaLabel={countdown} />}
      >
        <NumericSettingField
          {...numeric(`${prefix}_m`)}
          label={t("velkor_fan.co2.minutes", "Minutes")}
          unit="min"
          layout="inline"
        />
        <NumericSettingField
          {...numeric(`${prefix}_s`)}
          label={t("velkor_fan.co2.seconds", "Seconds")}
          unit="s"
          layout="inline"
        />
      </SettingRow>
    </>
  )
}

function ResumeCo2Card(props: CardInputs) {
  const { t } = useTranslation()
  const { numeric } = bindFields(CO2_FIELD_SPECS, props)
  const speed = t("velkor_fan.co2.speed", "Minimum fan speed during CO₂")
  return (
    <SettingsCard
      title={t("velkor_fan.co2.start_co2", "Resume CO₂ dosing")}
      info={{ sections: infoSections("co2.startCo2") }}
      tag={t("velkor_fan.co2.all_conditions", "all must be met")}
    >
      <ConditionRows {...props} prefix="start_co2" />
      <SettingRow label={speed}>
        <NumericSettingField
          {...numeric("start_co2_speed")}
          label={speed}
          unit="%"
          layout="inline"
        />
      </SettingRow>
    </SettingsCard>
  )
}

function StartVentilationCard(props: CardInputs) {
  const { t } = useTranslation()
  return (
    <SettingsCard
      title={t("velkor_fan.co2.start_fan", "Start ventilating")}
      info={{ sections: infoSections("co2.startFan") }}
      tag={t("velkor_fan.co2.any_condition", "any one")}
    >
      <ConditionRows {...props} prefix="start_fan" />
    </SettingsCard>
  )
}

function StopFanTimeCard(props: CardInputs) {
  const { t } = useTranslation()
  const { numeric } = bindFields(CO2_FIELD_SPECS, props)
  const title = t("velkor_fan.co2.stop_fan_time", "Stop Fan Time")
  return (
    <SettingsCard
      title={title}
      info={{ sections: infoSections("co2.stopFan") }}
      action={
        <div className="w-28">
          <NumericSettingField
            {...numeric("stop_fan_sec")}
            label={t("velkor_fan.co2.seconds", "Seconds")}
            ariaLabel={title}
            unit="s"
            layout="inline"
          />
        </div>
      }
    />
  )
}

function RoomSettingsCard(props: CardInputs) {
  const { t } = useTranslation()
  const { numeric } = bindFields(CO2_FIELD_SPECS, props)
  return (
    <SettingsCard
      title={t("velkor_fan.room_settings", "Room Settings")}
      info={{ sections: infoSections("co2.room") }}
    >
      <FieldColumns most={2}>
        <NumericSettingField
          {...numeric("room_volume")}
          label={t("velkor_fan.room_volume", "Room Volume")}
          unit="m³"
        />
        <NumericSettingField
          {...numeric("gas_flow")}
          label={t("velkor_fan.gas_flow_rate", "Gas Flow Rate")}
          unit="L/min"
        />
      </FieldColumns>
    </SettingsCard>
  )
}
