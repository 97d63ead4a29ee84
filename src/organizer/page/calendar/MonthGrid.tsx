import { isSameMonth, isToday } from "date-fns"
import { cn } from "@/core/ui"
import { useTranslation, writtenDate } from "@/i18n"
import type { TimelineItemState } from "@/organizer/items/schedule"
import { dayKey, monthGridDays } from "./model/month"

const WEEKDAYS = ["mon", "tue", "wed", "thu", "fri", "sat", "sun"] as const

const STATE_DOTS: Record<TimelineItemState, string> = {
  overdue: "#f43f5e",
  pending: "#f59e0b",
  done: "#10b981",
}

interface MonthGridProps {
  /** Any time of the month to show. */
  cursor: Date
  stateByDay: ReadonlyMap<string, readonly TimelineItemState[]>
  onPickDate: (day: Date) => void
  testIdPrefix?: string
}

export function MonthGrid(props: MonthGridProps) {
  const { cursor, stateByDay, onPickDate, testIdPrefix = "cal" } = props
  const { t } = useTranslation()
  return (
    <div className="grid min-h-0 flex-1 auto-rows-fr grid-cols-7 grid-rows-[auto] gap-1">
      {WEEKDAYS.map((day) => (
        <span
          key={day}
          className="pb-1 text-center text-[length:min(0.75rem,4vw)] font-semibold text-muted-foreground"
        >
          {t(`organizer.weekday_${day}`)}
        </span>
      ))}
      {monthGridDays(cursor).map((day) => {
        const key = dayKey(day)
        const states = stateByDay.get(key) ?? []
        const isOther = !isSameMonth(day, cursor)
        const today = isToday(day)
        return (
          <button
            key={key}
            type="button"
            data-testid={`${testIdPrefix}-day-${key}`}
            data-today={today}
            data-other-month={isOther}
            aria-current={today ? "date" : undefined}
            aria-label={writtenDate(day, { day: "numeric", month: "long" })}
            onClick={() => onPickDate(day)}
            className={cn(
              "press-gap relative flex min-h-[44px] min-w-0 flex-col items-center rounded-xl pb-[5px] sm:py-2.5 border border-transparent text-[length:min(0.875rem,6vw)] transition-colors hover:border-input",
              isOther ? "bg-muted/50 text-muted-foreground" : "bg-card",
              today &&
                "border-emerald-600/60 bg-emerald-500/15 font-bold text-accent-foreground shadow-[0_0_14px_rgb(16_185_129/0.25)]",
            )}
          >
            <span className="tabular my-auto leading-tight">{day.getDate()}</span>
            <span className="flex h-1 gap-[3px] sm:h-1.5">
              {states.map((state) => (
                <span
                  key={state}
                  data-testid={`${testIdPrefix}-dot-${state}`}
                  className="size-1 rounded-full forced-color-adjust-none sm:size-1.5"
                  style={{ background: STATE_DOTS[state] }}
                />
              ))}
            </span>
          </button>
        )
      })}
    </div>
  )
}
