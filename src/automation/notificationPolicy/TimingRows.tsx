import { useId } from "react"
import { isClockTime, type TagNotifConfig } from "@/core/tags"
import { Input, Label, SwitchLine, TagNotifSection } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { ClampedIntegerInput } from "./ClampedIntegerInput"
import { repeatInterval } from "./model/policy"
import type { PolicyProps } from "./NotificationConfigBox"
import { Hint, useOnOff } from "./rowParts"

export function QuietHoursRow({ value, onChange }: PolicyProps) {
  const { t } = useTranslation()
  const onOff = useOnOff()
  const quiet = value.quiet_hours
  const change = (members: Partial<TagNotifConfig["quiet_hours"]>) =>
    onChange({ ...value, quiet_hours: { ...quiet, ...members } })

  return (
    <TagNotifSection
      id="quiet"
      label={t("tags.notif.quiet", "Hora de silencio")}
      status={quiet.enabled ? `${quiet.start}–${quiet.end}` : onOff(false)}
    >
      <SwitchLine
        label={t("tags.notif.quiet_enabled", "No molestar en una franja")}
        testId="notif-quiet-switch"
        checked={quiet.enabled}
        onChange={(enabled) => change({ enabled })}
      />
      <div className="grid grid-cols-2 gap-3">
        <TimeField
          label={t("tags.notif.quiet_from", "Desde")}
          testId="notif-quiet-from"
          value={quiet.start}
          onChange={(start) => change({ start })}
        />
        <TimeField
          label={t("tags.notif.quiet_to", "Hasta")}
          testId="notif-quiet-to"
          value={quiet.end}
          onChange={(end) => change({ end })}
        />
      </div>
      <SwitchLine
        label={t("tags.notif.quiet_except_critical", "Salvo crítico")}
        testId="notif-quiet-except"
        checked={quiet.except_critical}
        onChange={(except_critical) => change({ except_critical })}
      />
    </TagNotifSection>
  )
}

interface TimeFieldProps {
  label: string
  testId: string
  value: string
  onChange: (text: string) => void
}

function TimeField({ label, testId, value, onChange }: TimeFieldProps) {
  const id = useId()
  return (
    <div className="space-y-1.5">
      <Label htmlFor={id}>{label}</Label>
      <Input
        id={id}
        type="time"
        required
        data-testid={testId}
        aria-invalid={!isClockTime(value)}
        value={value}
        onChange={(event) => onChange(event.target.value)}
      />
    </div>
  )
}

export function RepeatRow({ value, onChange }: PolicyProps) {
  const { t } = useTranslation()
  const onOff = useOnOff()
  const { repeat } = value
  const minutes = Math.floor(repeat.every_seconds / 60)
  const seconds = repeat.every_seconds % 60
  const every = t("tags.notif.repeat_every", "Cada")
  const minuteUnit = t("tags.notif.repeat_min_unit", "min")
  const secondUnit = t("tags.notif.repeat_sec_unit", "seg")
  const maxLabel = t("tags.notif.repeat_max", "Máximo de avisos")
  const change = (members: Partial<TagNotifConfig["repeat"]>) =>
    onChange({ ...value, repeat: { ...repeat, ...members } })

  return (
    <TagNotifSection
      id="repeat"
      label={t("tags.notif.repeat", "Repetición")}
      status={
        repeat.enabled
          ? `${every} ${minutes}${minuteUnit} ${seconds}${secondUnit} ×${repeat.max}`
          : onOff(false)
      }
    >
      <SwitchLine
        label={t("tags.notif.repeat_enabled", "Recordar hasta que se lea")}
        testId="notif-repeat-switch"
        checked={repeat.enabled}
        onChange={(enabled) => change({ enabled })}
      />
      <p className="flex flex-wrap items-center gap-2 text-sm">
        {every}
        <ClampedIntegerInput
          data-testid="notif-repeat-min"
          aria-label={`${every} (${minuteUnit})`}
          value={minutes}
          min={0}
          max={1440}
          onCommit={(entered) => change({ every_seconds: repeatInterval(entered, seconds) })}
        />
        {minuteUnit}
        <ClampedIntegerInput
          data-testid="notif-repeat-sec"
          aria-label={`${every} (${secondUnit})`}
          value={seconds}
          min={0}
          max={59}
          onCommit={(entered) => change({ every_seconds: repeatInterval(minutes, entered) })}
        />
        {secondUnit}
      </p>
      <p className="flex items-center justify-between gap-4 text-sm">
        {maxLabel}
        <ClampedIntegerInput
          data-testid="notif-repeat-max"
          aria-label={maxLabel}
          value={repeat.max}
          min={1}
          max={20}
          onCommit={(max) => change({ max })}
        />
      </p>
      <Hint>{t("tags.notif.repeat_saved_hint")}</Hint>
    </TagNotifSection>
  )
}
