import { ChevronDown } from "lucide-react"
import { useState } from "react"
import type { ExitTimer } from "@/controller/fields"
import { infoSections, SettingsCard } from "@/controller/panel"
import { Button, cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { ExitTimerCard } from "./ExitTimerCard"
import { rangeText } from "./model/timerSpan"
import { TimerStatusBadge } from "./TimerStatusBadge"
import { useExitTimerSchedule } from "./useExitTimerSchedule"

interface TimerScheduleCardProps {
  deviceId: string
  exitNum: number
  source: Readonly<Record<string, unknown>> | undefined
  visibleCount: number
  onAddTimer(shownCount: number): void
  onDeleteTimer(): void
  disabled: boolean
}

const MAX_TIMERS = 12

export function TimerScheduleCard(props: TimerScheduleCardProps) {
  return <ScheduleOfExit key={`${props.deviceId}:${props.exitNum}`} {...props} />
}

function ScheduleOfExit(props: TimerScheduleCardProps) {
  const { deviceId, exitNum, source, onAddTimer, onDeleteTimer } = props
  const { t } = useTranslation()
  const { draft, status, patchTimer, deleteTimer, save } = useExitTimerSchedule(
    deviceId,
    exitNum,
    source,
  )
  const isUnknown = status === "hydrating"
  const isBusy = status === "sending" || status === "pending"
  const disabled = props.disabled || !draft || isUnknown || isBusy
  // A timer that will be sent must be seen, also after one before it was deleted.
  const lastEnabled = (draft?.findLastIndex(({ enabled }) => enabled) ?? -1) + 1
  const visibleCount = Math.max(props.visibleCount, lastEnabled)
  const visible = Array.from({ length: visibleCount }, (_, index) => draft?.[index])

  return (
    <SettingsCard
      title={t("velkor_fan.exits.timer_schedule_title", "Timer Schedule")}
      info={{ sections: infoSections("exits.timerSchedule") }}
    >
      <p className="text-sm text-muted-foreground">
        {t(
          "velkor_fan.exits.timer_schedule_description",
          "Add only the schedules you need for this exit.",
        )}
      </p>
      <TimersOverview timers={visible} isUnknown={isUnknown} />
      {isUnknown && (
        <p role="status" className="text-sm text-warn">
          {t(
            "velkor_fan.exits.timer_schedule_unknown",
            "Schedule unknown. Waiting for twelve complete timers.",
          )}{" "}
          {draft &&
            t(
              "velkor_fan.exits.timer_schedule_retained_draft",
              "Retained draft — saving is unavailable.",
            )}
        </p>
      )}
      {visible.map(
        (timer, index) =>
          timer && (
            <ExitTimerCard
              // biome-ignore lint/suspicious/noArrayIndexKey: a slot is its number.
              key={index}
              timerNum={index + 1}
              timer={timer}
              onChange={patchTimer}
              onDelete={() => {
                deleteTimer(index + 1)
                onDeleteTimer()
              }}
              disabled={disabled}
            />
          ),
      )}
      {visibleCount < MAX_TIMERS && (
        <Button
          variant="outline"
          className="w-full"
          disabled={disabled}
          onClick={() => onAddTimer(visibleCount)}
        >
          {t("velkor_fan.exits.btn_add_timer", "+ Add timer")}
        </Button>
      )}
      <footer className="flex flex-wrap items-center justify-between gap-3 border-t pt-3">
        <TimerStatusBadge status={status} />
        <Button className="ml-auto" disabled={disabled} onClick={save}>
          {t("velkor_fan.exits.btn_save_timer", "Save schedule")}
        </Button>
      </footer>
    </SettingsCard>
  )
}

interface TimersOverviewProps {
  timers: (ExitTimer | undefined)[]
  isUnknown: boolean
}

function TimersOverview({ timers, isUnknown }: TimersOverviewProps) {
  const { t } = useTranslation()
  const [open, setOpen] = useState(false)
  const enabled = isUnknown ? "—" : timers.filter((timer) => timer?.enabled).length
  return (
    <div className="rounded-xl bg-muted">
      <button
        type="button"
        aria-expanded={open}
        onClick={() => setOpen(!open)}
        className="flex min-h-11 w-full items-center gap-1.5 px-3 text-sm font-medium"
      >
        {isUnknown ? "—" : "✓"} {t("velkor_fan.exits.timers_overview", "My timers")} ({enabled}/
        {timers.length})
        <ChevronDown
          aria-hidden="true"
          className={cn("ml-auto size-4 transition-transform", open && "rotate-180")}
        />
      </button>
      {open && (
        <ul className="px-3 pb-2 text-sm">
          {timers.map((timer, index) => (
            <li
              // biome-ignore lint/suspicious/noArrayIndexKey: a slot is its number.
              key={index}
              className={cn(
                "tabular flex items-center gap-3 py-1",
                !timer?.enabled && "text-muted-foreground",
              )}
            >
              <span className="w-7 font-semibold">T{index + 1}</span>
              {rangeText(timer)}
              {timer && (
                <span
                  aria-hidden="true"
                  className={cn(
                    "ml-auto size-2 rounded-full",
                    timer.enabled ? "bg-leaf" : "bg-input",
                  )}
                />
              )}
            </li>
          ))}
        </ul>
      )}
    </div>
  )
}
