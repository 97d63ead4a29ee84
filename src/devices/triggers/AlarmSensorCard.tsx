import { GENERAL_FIELD_SPECS } from "@/controller/fields"
import { CollapsiblePanelCard, NumericSettingField } from "@/controller/panel"
import { useTranslation } from "@/i18n"
import { sensorTitle } from "./model/alarmTitle"
import type { AlarmSensorGroup, ThresholdKey, ThresholdValues } from "./model/thresholds"
import { type NotifyGroup, NotifyGroupPicker } from "./NotifyGroupPicker"
import { TriggerSwitch } from "./TriggerSwitch"

interface AlarmSensorCardProps {
  meta: AlarmSensorGroup
  values: ThresholdValues
  onThreshold: (key: ThresholdKey, value: number | boolean) => void
  masterOptions: readonly NotifyGroup[] | undefined
  currentMaster: string | null
  /** Null while nobody knows whether notices are on. */
  active: boolean | null
  firing: boolean
  /** The thresholds can't be changed now. */
  disabled: boolean
  /** The stored group and notify state aren't known. */
  notifyDisabled: boolean
  onAssign: (slug: string | null) => void
  onToggleActive: (active: boolean) => void
}

export function AlarmSensorCard(props: AlarmSensorCardProps) {
  const { meta, values, onThreshold, disabled, notifyDisabled } = props
  const { t } = useTranslation()
  const title = sensorTitle(meta, t)
  const tone = meta.sensor.startsWith("co2") ? "co2" : "general"
  const kinds = { high: t("alarms.high", "Máx"), low: t("alarms.low", "Mín") }

  return (
    <CollapsiblePanelCard
      title={props.firing ? `● ${title}` : title}
      infoTitle={title}
      infoSections={[
        {
          label: t("alarms.info_what", "¿Qué es?"),
          content: t(
            "alarms.info_what_body",
            "Umbral que dispara la alarma de este sensor. El equipo la evalúa y avisa al grupo asignado.",
          ),
        },
        {
          label: t("alarms.info_how", "¿Cómo se usa?"),
          content: t(
            "alarms.info_how_body",
            "Poné el máximo y/o mínimo, activá cada uno, y elegí a qué grupo de notificación avisar.",
          ),
        },
      ]}
    >
      <div data-testid={`alarm-sensor-${meta.sensor}`} className="space-y-4">
        {meta.thresholds.map(({ kind, valueKey, enableKey }) => {
          const { min, max, step } = GENERAL_FIELD_SPECS[valueKey]
          return (
            <div
              key={valueKey}
              className="flex flex-wrap items-end justify-end gap-x-4 *:first:flex-1 *:first:basis-28"
            >
              <NumericSettingField
                label={kinds[kind]}
                name={valueKey}
                value={values[valueKey]}
                unit={meta.unit}
                min={min}
                max={max}
                step={step}
                disabled={disabled}
                onChange={(value) => onThreshold(valueKey, value)}
              />
              <TriggerSwitch
                label={kinds[kind]}
                hideLabel
                name={enableKey}
                checked={values[enableKey]}
                disabled={disabled}
                tone={tone}
                onChange={(on) => onThreshold(enableKey, on)}
                testId={`alarm-threshold-${meta.sensor}-${kind}`}
              />
            </div>
          )
        })}
        <div className={meta.thresholds.length > 0 ? "border-t pt-2" : undefined}>
          <NotifyGroupPicker
            value={props.currentMaster}
            options={props.masterOptions}
            disabled={notifyDisabled}
            onChange={props.onAssign}
            testId={`alarm-master-${meta.sensor}`}
          />
          <TriggerSwitch
            label={t("alarms.notify_switch", "Aviso")}
            name={`notify_${meta.sensor}`}
            checked={props.active}
            warning={
              props.active && !props.currentMaster && !notifyDisabled
                ? t("alarms.notify_nobody")
                : undefined
            }
            disabled={disabled || notifyDisabled}
            tone="warning"
            onChange={props.onToggleActive}
            testId={`alarm-notify-${meta.sensor}`}
          />
        </div>
      </div>
    </CollapsiblePanelCard>
  )
}
