import { useState } from "react"
import type { ControllerVariant } from "@/controller/commands"
import { getExitFunction, getExitInfo, getExitProfile } from "@/controller/exits"
import { EXIT_NUMBERS, exitsValidationSchema, parseExitTimerSchedule } from "@/controller/fields"
import { pickValidFields, ToggleField } from "@/controller/panel"
import { useTranslation } from "@/i18n"
import { ExitConfigCard } from "./ExitConfigCard"
import { SensorSettingsCard, ValveSettingsCard } from "./ExitProfileCards"
import { ExitSelector } from "./ExitSelector"
import { ExitTimerCard } from "./ExitTimerCard"

interface ExitsPreviewProps {
  payload: Readonly<Record<string, unknown>>
  variant: ControllerVariant | undefined
}

const nothing = () => {}

export function ExitsPreview({ payload, variant }: ExitsPreviewProps) {
  const { t } = useTranslation()
  const [shown, setShown] = useState(1)
  const values: Readonly<Record<string, unknown>> = pickValidFields(
    payload,
    exitsValidationSchema.shape,
  )
  const { category } = getExitInfo(values, shown).modeMeta
  return (
    <>
      <ExitSelector
        active={shown}
        onChange={setShown}
        summaries={EXIT_NUMBERS.map((n) => getExitInfo(values, n))}
      />
      <ExitConfigCard
        exitNum={shown}
        values={values}
        onChange={nothing}
        disabled
        variant={variant}
      />
      {getExitProfile(values, shown) === "manual" && (
        <ToggleField
          label={t("velkor_fan.general.preset_manual_setting", "Manual setting in this preset")}
          name={`e${shown}_manual_enabled`}
          checked={values[`e${shown}_manual_enabled`] as boolean | undefined}
          disabled
          onChange={nothing}
        />
      )}
      {category === "sensor" && (
        <SensorSettingsCard
          exitNum={shown}
          mode={getExitFunction(values, shown)}
          values={values}
          onChange={nothing}
          disabled
        />
      )}
      {category === "valve" && <ValveSettingsCard />}
      {category === "timer" && <SchedulePreview payload={payload} exitNum={shown} />}
    </>
  )
}

function SchedulePreview({
  payload,
  exitNum,
}: Pick<ExitsPreviewProps, "payload"> & { exitNum: number }) {
  const { t } = useTranslation()
  const timers = parseExitTimerSchedule(payload, exitNum)
  if (!timers) {
    return (
      <p className="text-sm text-muted-foreground">
        {t(
          "velkor_fan.exits.timer_schedule_unknown",
          "Schedule unknown. Waiting for twelve complete timers.",
        )}
      </p>
    )
  }
  return timers.map((timer, index) => (
    <ExitTimerCard
      // biome-ignore lint/suspicious/noArrayIndexKey: a slot is its number.
      key={index}
      timerNum={index + 1}
      timer={timer}
      onChange={nothing}
      onDelete={nothing}
      disabled
    />
  ))
}
