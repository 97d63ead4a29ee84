import { cn } from "@/core/ui"
import { type TextKey, useTranslation } from "@/i18n"
import type { SchedulePhase } from "./model/scheduleDraft"

const LOOKS: Record<SchedulePhase, [TextKey, string, string]> = {
  hydrating: [
    "velkor_fan.exits.timer_schedule_hydrating",
    "Loading schedule…",
    "bg-muted-foreground",
  ],
  clean: ["velkor_fan.exits.timer_status_saved", "On device", "bg-leaf"],
  dirty: ["velkor_fan.exits.timer_status_unsaved", "Changes not saved", "bg-warn"],
  sending: ["velkor_fan.exits.timer_status_saving", "Sending schedule…", "bg-warn animate-pulse"],
  pending: [
    "velkor_fan.exits.timer_schedule_pending",
    "Waiting for device confirmation…",
    "bg-warn animate-pulse",
  ],
  applied: ["velkor_fan.exits.timer_schedule_applied", "Applied on device", "bg-leaf"],
  error: [
    "velkor_fan.exits.timer_status_error",
    "Could not apply the schedule. Your changes are still here.",
    "bg-danger",
  ],
}

export function TimerStatusBadge({ status }: { status: SchedulePhase }) {
  const { t } = useTranslation()
  const [key, text, dot] = LOOKS[status]
  return (
    <span
      data-testid="timer-status"
      data-status={status}
      role="status"
      className="flex min-w-0 items-center gap-2 text-sm"
    >
      <span aria-hidden="true" className={cn("size-2 shrink-0 rounded-full", dot)} />
      {t(key, text)}
    </span>
  )
}
