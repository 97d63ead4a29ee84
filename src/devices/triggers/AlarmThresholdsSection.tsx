import { useEffectEvent, useLayoutEffect, useRef } from "react"
import { useGeneralSetpointValues, useGeneralSettingsSave } from "@/controller/exits"
import { GENERAL_KEYS, useGeneralForm } from "@/controller/fields"
import { SettingsLine, SettingsState, useSettingsForm } from "@/controller/panel"
import { useHasOtherTargets, withDeviceKey } from "@/controller/setpoint"
import { useTranslation } from "@/i18n"
import { useIsDetected } from "@/live/views"
import { AlarmSensorCard } from "./AlarmSensorCard"
import {
  ALARM_SENSOR_GROUPS,
  ALARM_THRESHOLD_KEYS,
  ALARM_TYPE_SENSOR,
  type ThresholdKey,
} from "./model/thresholds"
import { currentUpdate } from "./model/trigger"
import { useNotifyGroups } from "./NotifyGroupPicker"
import { useDeviceTriggers } from "./useDeviceTriggers"

interface AlarmThresholdsSectionProps {
  deviceId: string
  open: boolean
  activeAlarmTypes: readonly string[]
}

export const AlarmThresholdsSection = withDeviceKey(function AlarmThresholdsSection({
  deviceId,
  open,
  activeAlarmTypes,
}: AlarmThresholdsSectionProps) {
  const { t } = useTranslation()
  const form = useSettingsForm({
    deviceId,
    store: useGeneralForm(deviceId),
    // The form is the settings' own: an edit that failed there must be sent from here, too.
    keys: GENERAL_KEYS,
    reported: useGeneralSetpointValues(deviceId),
    mutation: useGeneralSettingsSave(deviceId),
  })
  const { cards, frame, setValue, triggerSave } = form
  const reported = frame.data
  const isDetected = useIsDetected(deviceId)
  const { rows, isKnown, setOne } = useDeviceTriggers(deviceId, open)
  const groups = useNotifyGroups(deviceId)
  const hasOtherLimits = useHasOtherTargets(deviceId, ALARM_THRESHOLD_KEYS)
  const section = useRef<HTMLElement>(null)

  const hydrate = useEffectEvent(frame.onHydrate)
  useLayoutEffect(() => {
    if (reported && open) hydrate()
  }, [reported, open])

  function changeThreshold(key: ThresholdKey, value: number | boolean): void {
    setValue(key, value)
    // Phones may give a pressed switch no focus, and then none can leave it to save the change.
    if (!section.current?.contains(document.activeElement)) triggerSave()
  }

  const firing = new Set(activeAlarmTypes.map((type) => ALARM_TYPE_SENSOR.get(type)))

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: only hears that focus left one of its fields
    <section
      ref={section}
      data-testid="alarm-sensors-section"
      className="space-y-3"
      onBlur={() => reported && triggerSave()}
    >
      <SettingsLine title={t("alarms.tab_configure")}>
        <SettingsState
          isUnread={!reported && !frame.isLoading}
          isOutdated={frame.isOutdated}
          hasFailed={frame.status === "error"}
          isUnconfirmed={frame.hasRemoteUpdatePending && reported !== undefined}
          isWaiting={form.isDiscardedWaiting || (!isDetected && hasOtherLimits)}
          onRetry={frame.onRetry}
          onDiscard={frame.onReload}
        />
      </SettingsLine>
      {ALARM_SENSOR_GROUPS.map((meta) => {
        const subref = `alarm:${meta.sensor}`
        const row = rows.find((one) => one.subref === subref)
        const current = currentUpdate(row)
        return (
          <AlarmSensorCard
            key={meta.sensor}
            meta={meta}
            values={cards.values}
            onThreshold={changeThreshold}
            masterOptions={groups}
            currentMaster={current.master_slug}
            active={row || isKnown ? current.active : null}
            firing={firing.has(meta.sensor)}
            disabled={cards.disabled}
            notifyDisabled={!isKnown}
            onAssign={(master_slug) => setOne({ subref, body: { ...current, master_slug } })}
            onToggleActive={(active) => setOne({ subref, body: { ...current, active } })}
          />
        )
      })}
    </section>
  )
})
