import { X } from "lucide-react"
import { useState } from "react"
import type { ExitTimer } from "@/controller/fields"
import { ToggleField } from "@/controller/panel"
import { Button, cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { CountField } from "./CountField"
import {
  rangeText,
  readTime,
  spanOf,
  startOf,
  startText,
  stopAt,
  stopText,
} from "./model/timerSpan"
import { TimeField } from "./TimeField"

interface ExitTimerCardProps {
  timerNum: number
  timer: ExitTimer
  onChange(timerNum: number, change: Partial<ExitTimer>): void
  onDelete(): void
  disabled: boolean
}

type Mode = "duration" | "exact"

export function ExitTimerCard(props: ExitTimerCardProps) {
  const { timerNum, timer, onChange, onDelete, disabled } = props
  const { t } = useTranslation()
  return (
    <section className="space-y-2 rounded-xl border p-3">
      <div className="flex items-center gap-3">
        <h4 className="text-sm font-semibold whitespace-nowrap">
          {t("velkor_fan.exits.timer_prefix", "Timer")} {timerNum}
        </h4>
        <span className="tabular min-w-0 text-sm text-muted-foreground">{rangeText(timer)}</span>
        <Button
          variant="ghost"
          size="icon"
          className="ml-auto"
          aria-label={`${t("velkor_fan.exits.btn_delete_timer", "Delete timer")} ${timerNum}`}
          disabled={disabled}
          onClick={onDelete}
        >
          <X aria-hidden="true" />
        </Button>
      </div>
      <ToggleField
        label={t("velkor_fan.exits.timer_enabled_label", "Enabled")}
        name={`timer-${timerNum}_enabled`}
        checked={timer.enabled}
        disabled={disabled}
        onChange={(enabled) => onChange(timerNum, { enabled })}
      />
      {timer.enabled && (
        <TimerTimes
          timerNum={timerNum}
          timer={timer}
          disabled={disabled}
          change={(change) => onChange(timerNum, change)}
        />
      )}
    </section>
  )
}

interface TimerTimesProps {
  timerNum: number
  timer: ExitTimer
  disabled: boolean
  change(change: Partial<ExitTimer>): void
}

function TimerTimes({ timerNum, timer, disabled, change }: TimerTimesProps) {
  const { t } = useTranslation()
  const [mode, setMode] = useState<Mode>("duration")
  const span = spanOf(timer)
  const [minutes, seconds] = [Math.floor(span / 60), span % 60]
  const id = `timer-${timerNum}`
  const modes: [Mode, string][] = [
    ["duration", t("velkor_fan.exits.timer_mode_duration", "Start + duration")],
    ["exact", t("velkor_fan.exits.timer_mode_exact", "Exact times")],
  ]

  function changeStart(text: string) {
    const [on_h, on_m] = readTime(text)
    const start = { on_h, on_m, on_s: 0 }
    const keptDuration = mode === "duration" ? stopAt(startOf({ ...timer, ...start }) + span) : {}
    change({ ...start, ...keptDuration })
  }
  const changeSpan = (nextMinutes: number, nextSeconds: number) =>
    change(stopAt(startOf(timer) + nextMinutes * 60 + nextSeconds))

  return (
    <>
      <div className="grid grid-cols-2 gap-1 rounded-lg bg-muted p-1">
        {modes.map(([value, label]) => (
          <label
            key={value}
            className={cn(
              "flex min-h-11 cursor-pointer items-center justify-center rounded-md px-2 text-center",
              "text-sm font-medium has-focus-visible:outline-2 has-focus-visible:outline-ring",
              mode === value ? "bg-card shadow-sm" : "text-muted-foreground",
            )}
          >
            <input
              type="radio"
              name={`${id}-mode`}
              className="sr-only"
              checked={mode === value}
              disabled={disabled}
              onChange={() => setMode(value)}
            />
            {label}
          </label>
        ))}
      </div>
      <div className="flex flex-wrap gap-2">
        <TimeField
          // Any narrower, a phone that says "PM" would cut it off.
          className="min-w-32 flex-1"
          id={`${id}-start`}
          label={t("velkor_fan.exits.timer_on_time", "Start")}
          value={startText(timer)}
          disabled={disabled}
          onChange={changeStart}
        />
        {mode === "exact" ? (
          <TimeField
            className="min-w-40 flex-1"
            id={`${id}-stop`}
            label={t("velkor_fan.exits.timer_off_time", "Stop")}
            step={1}
            value={stopText(timer)}
            disabled={disabled}
            onChange={(text) => {
              const [off_h, off_m, off_s] = readTime(text)
              change({ off_h, off_m, off_s })
            }}
          />
        ) : (
          <fieldset className="flex min-w-40 flex-1 gap-2">
            <legend className="sr-only">{t("velkor_fan.exits.timer_duration", "Duration")}</legend>
            <CountField
              id={`${id}-minutes`}
              label={t("velkor_fan.exits.timer_min", "min")}
              value={minutes}
              max={1439}
              disabled={disabled}
              onChange={(next) => changeSpan(next, seconds)}
            />
            <CountField
              id={`${id}-seconds`}
              label={t("velkor_fan.exits.timer_sec", "sec")}
              value={seconds}
              max={59}
              disabled={disabled}
              onChange={(next) => changeSpan(minutes, next)}
            />
          </fieldset>
        )}
      </div>
    </>
  )
}
