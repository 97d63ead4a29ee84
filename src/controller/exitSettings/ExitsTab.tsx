import { useState } from "react"
import type { ControllerVariant } from "@/controller/commands"
import {
  exitTimerCount,
  getExitFunction,
  getExitInfo,
  getExitProfile,
  useExitNames,
  useExitsSetpointValues,
} from "@/controller/exits"
import {
  EXIT_NUMBERS,
  EXITS_KEYS,
  type ExitsValues,
  updateExits,
  useExitsForm,
} from "@/controller/fields"
import { TabTemplate, useSettingsForm } from "@/controller/panel"
import { useSetpointMutation, withDeviceKey } from "@/controller/setpoint"
import { useTranslation } from "@/i18n"
import { ExitConfigCard } from "./ExitConfigCard"
import { ExitNameCard } from "./ExitNameCard"
import { ExitNotice, SensorSettingsCard, ValveSettingsCard } from "./ExitProfileCards"
import { ExitSelector } from "./ExitSelector"
import { TimerScheduleCard } from "./TimerScheduleCard"

const MAX_TIMERS = 12

function useExitsSettingsSave(deviceId: string) {
  const { t } = useTranslation()
  return useSetpointMutation(deviceId, {
    updateFn: updateExits,
    successMessage: t("velkor_fan.settings_saved.exits", "Exits settings saved successfully"),
    errorFallback: t("velkor_fan.settings_not_saved.exits", "Failed to save Exits settings"),
  })
}

export interface ExitsTabProps {
  deviceId: string
  relays?: readonly { id: number; on: boolean | undefined }[]
  onToggleRelay(exitNum: number): void
  relayActionPending?: boolean
  variant: ControllerVariant | undefined
}

export const ExitsTab = withDeviceKey((props: ExitsTabProps) => {
  const { deviceId, relays = [], onToggleRelay, relayActionPending = false, variant } = props
  const { t } = useTranslation()
  const [active, setActive] = useState(1)
  const [requestedTimers, setRequestedTimers] = useState<Record<number, number>>({})
  const names = useExitNames(deviceId)
  const reported = useExitsSetpointValues(deviceId)
  const { cards, frame, setValue, triggerSave } = useSettingsForm({
    deviceId,
    store: useExitsForm(deviceId),
    keys: EXITS_KEYS as (keyof ExitsValues)[],
    reported,
    mutation: useExitsSettingsSave(deviceId),
  })
  const { values, disabled } = cards
  const { modeMeta } = getExitInfo(values, active)
  const change = (key: string, value: string | number) => setValue(key as keyof ExitsValues, value)

  const requested = requestedTimers[active] ?? 1
  const visibleTimers = Math.max(requested, exitTimerCount(values, active))
  const requestTimers = (count: number) =>
    setRequestedTimers((all) => ({ ...all, [active]: count }))

  function profileCard() {
    switch (modeMeta.category) {
      case "sensor":
        return (
          <SensorSettingsCard
            exitNum={active}
            mode={getExitFunction(values, active)}
            values={values}
            onChange={change}
            disabled={disabled}
          />
        )
      case "timer":
        return (
          <TimerScheduleCard
            deviceId={deviceId}
            exitNum={active}
            source={reported.data}
            visibleCount={visibleTimers}
            onAddTimer={(shown) => requestTimers(Math.min(MAX_TIMERS, shown + 1))}
            onDeleteTimer={() => requestTimers(Math.max(1, requested - 1))}
            disabled={disabled || !reported.data}
          />
        )
      case "valve":
        return <ValveSettingsCard />
      case "fan":
        return (
          <ExitNotice
            title={t(modeMeta.label)}
            text={t(
              "velkor_fan.exits.fan_follow_description",
              "This exit mirrors the fan via phase control (triac). No extra settings needed.",
            )}
          />
        )
      case "disabled":
        // An exit switched by hand is not inactive, and may be on right now.
        if (getExitProfile(values, active) === "manual") return null
        return (
          <ExitNotice
            title={t("velkor_fan.exits.exit_disabled_title", "Exit disabled")}
            text={t(
              "velkor_fan.exits.exit_disabled_description",
              "This output is currently inactive. Select a mode above to configure automation, timer schedules, or valve behavior.",
            )}
          />
        )
      case "unknown":
        return null
    }
  }

  return (
    <TabTemplate tab="exits" {...frame}>
      <ExitSelector
        active={active}
        onChange={setActive}
        summaries={EXIT_NUMBERS.map((n) => getExitInfo(values, n))}
        names={names}
      />
      <ExitNameCard
        key={active}
        deviceId={deviceId}
        exitNum={active}
        name={names[active]}
        disabled={!reported.data}
      />
      <ExitConfigCard
        exitNum={active}
        values={values}
        onChange={(key, value) => {
          change(key, value)
          if (reported.data) triggerSave()
        }}
        relayOn={relays.find((relay) => relay.id === active)?.on}
        onManualToggle={() => onToggleRelay(active)}
        manualActionPending={relayActionPending}
        disabled={disabled}
        variant={variant}
      />
      {profileCard()}
    </TabTemplate>
  )
})
