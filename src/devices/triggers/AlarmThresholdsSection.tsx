import { useEffect, useLayoutEffect, useRef } from "react"
import { useGeneralSetpointValues, useGeneralSettingsSave } from "@/controller/exits"
import { useGeneralForm } from "@/controller/fields"
import { DepartureDialog, SettingsLine, SettingsState } from "@/controller/panel"
import {
  useAutoSave,
  useHasOtherTargets,
  useTargetNews,
  withDeviceKey,
} from "@/controller/setpoint"
import { useLeaveGuard } from "@/core/navigation"
import { useTranslation } from "@/i18n"
import { useShallowSelector } from "@/live/telemetry"
import { useIsDetected } from "@/live/views"
import { AlarmSensorCard } from "./AlarmSensorCard"
import {
  ALARM_SENSOR_GROUPS,
  ALARM_THRESHOLD_KEYS,
  ALARM_TYPE_SENSOR,
  type ThresholdKey,
  type ThresholdValues,
} from "./model/thresholds"
import { currentUpdate } from "./model/trigger"
import { useNotifyGroups } from "./NotifyGroupPicker"
import { useDeviceTriggers } from "./useDeviceTriggers"

interface AlarmThresholdsSectionProps {
  deviceId: string
  open: boolean
  activeAlarmTypes: readonly string[]
}

function useThresholdForm(deviceId: string, open: boolean) {
  const useForm = useGeneralForm(deviceId)
  const form = useForm()
  const values = useForm(
    useShallowSelector(
      (state): ThresholdValues =>
        Object.fromEntries(ALARM_THRESHOLD_KEYS.map((key) => [key, state[key]])),
    ),
  )
  const { data: reported, isError, isPaused } = useGeneralSetpointValues(deviceId)
  const save = useGeneralSettingsSave(deviceId)
  const { hydrateReported } = form

  useEffect(() => {
    if (reported && open) hydrateReported(reported)
  }, [reported, open, hydrateReported])

  useTargetNews(deviceId, ALARM_THRESHOLD_KEYS, form.noteTargets)

  const { triggerSave, status, retry } = useAutoSave({
    values,
    isDirty: form.isDirty,
    // The device reports a change seconds after it was saved; the next edit can't wait for that.
    hasRemoteUpdatePending: false,
    mutation: save,
    dirtyStamp: form.dirtyStamp,
    failedStamp: form.failedStamp,
    getSaveSnapshot: form.getSaveSnapshot,
  })
  return {
    form,
    values,
    reported,
    isUnread: isError && !reported,
    isOutdated: (isError || isPaused) && reported !== undefined,
    triggerSave,
    retry,
    hasFailed: status === "error",
    isSaving: save.isPending,
  }
}

export const AlarmThresholdsSection = withDeviceKey(function AlarmThresholdsSection({
  deviceId,
  open,
  activeAlarmTypes,
}: AlarmThresholdsSectionProps) {
  const { t } = useTranslation()
  const { form, values, reported, triggerSave, ...saving } = useThresholdForm(deviceId, open)
  const isDetected = useIsDetected(deviceId)
  const hasOtherTargets = useHasOtherTargets(deviceId, ALARM_THRESHOLD_KEYS)
  const { rows, isKnown, setOne } = useDeviceTriggers(deviceId, open)
  const groups = useNotifyGroups(deviceId)
  const departure = useLeaveGuard(form.isDirty)
  const section = useRef<HTMLElement>(null)

  // Closing the sheet takes its field away without a word that focus left it.
  useLayoutEffect(
    () => () => {
      if (section.current?.contains(document.activeElement)) triggerSave()
    },
    [triggerSave],
  )

  function changeThreshold(key: ThresholdKey, value: number | boolean): void {
    form.setValue(key, value)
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
          isUnread={saving.isUnread}
          isOutdated={saving.isOutdated}
          hasFailed={saving.hasFailed}
          isUnconfirmed={form.hasRemoteUpdatePending && reported !== undefined}
          isWaiting={!isDetected && hasOtherTargets}
          onRetry={saving.retry}
          onDiscard={() => reported && form.reset(reported)}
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
            values={reported ? values : {}}
            onThreshold={changeThreshold}
            masterOptions={groups}
            currentMaster={current.master_slug}
            active={row || isKnown ? current.active : null}
            firing={firing.has(meta.sensor)}
            disabled={saving.isSaving || !reported}
            notifyDisabled={!isKnown}
            onAssign={(master_slug) => setOne({ subref, body: { ...current, master_slug } })}
            onToggleActive={(active) => setOne({ subref, body: { ...current, active } })}
          />
        )
      })}
      <DepartureDialog
        open={departure.state === "blocked"}
        hasFailed={saving.hasFailed}
        onWait={() => departure.reset?.()}
        onContinue={() => departure.proceed?.()}
      />
    </section>
  )
})
