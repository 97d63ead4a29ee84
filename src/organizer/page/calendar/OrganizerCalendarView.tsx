import { addMonths } from "date-fns"
import { ChevronLeft, ChevronRight } from "lucide-react"
import { useMemo } from "react"
import type { Read } from "@/core/reads"
import { Button, InfoSheet } from "@/core/ui"
import { useTranslation, writtenDate } from "@/i18n"
import { organizerInfoContent } from "@/organizer/items/info"
import {
  ItemsStatus,
  type OrganizerEventView,
  type OrganizerTaskView,
} from "@/organizer/items/queries"
import { useNowTicker, useTimelineItems } from "@/organizer/items/schedule"
import { MonthGrid } from "./MonthGrid"
import { countInMonth, dayStatuses, openingOf } from "./model/month"

interface OrganizerCalendarViewProps {
  tasks: OrganizerTaskView[]
  events: OrganizerEventView[]
  /** Whether all of them are known. */
  reads: readonly Read<unknown>[]
  /** Any time of the month to show; what is loaded follows it, so no month looks empty by mistake. */
  currentDate: Date
  onDateChange: (date: Date) => void
  /** The time is that of the day's first item. */
  onPickDate: (day: Date) => void
}

export function OrganizerCalendarView(props: OrganizerCalendarViewProps) {
  const { tasks, events, reads, currentDate, onDateChange, onPickDate } = props
  const { t } = useTranslation()
  const now = useNowTicker()
  const items = useTimelineItems({ tasks, events, now })
  const stateByDay = useMemo(() => dayStatuses(items), [items])
  const isKnown = reads.every(({ kind }) => kind === "known" || kind === "none")
  return (
    <div
      data-testid="organizer-calendar-view"
      className="mx-auto flex min-h-[min(100%,46rem)] max-w-4xl flex-col gap-3 rounded-2xl border bg-background/80 p-[12px] sm:p-4"
    >
      <header className="flex items-center justify-between gap-1 max-[18rem]:flex-wrap">
        <Button
          variant="ghost"
          size="icon"
          data-testid="calendar-month-prev"
          aria-label={t("organizer.timeline_month_prev")}
          onClick={() => onDateChange(addMonths(currentDate, -1))}
        >
          <ChevronLeft aria-hidden />
        </Button>
        <div
          className="min-w-0 flex-1 text-center max-[18rem]:order-first max-[18rem]:basis-full"
          aria-live="polite"
        >
          <h2 className="text-title font-semibold capitalize">
            {writtenDate(currentDate, { month: "long", year: "numeric" })}
          </h2>
          <p data-testid="calendar-month-count" className="min-h-4 text-xs text-muted-foreground">
            {isKnown &&
              t("organizer.timeline_month_items_count", {
                count: countInMonth(items, currentDate),
              })}
          </p>
        </div>
        <Button
          variant="ghost"
          size="icon"
          data-testid="calendar-month-next"
          aria-label={t("organizer.timeline_month_next")}
          onClick={() => onDateChange(addMonths(currentDate, 1))}
        >
          <ChevronRight aria-hidden />
        </Button>
        <InfoSheet
          title={t("organizer.tabs.calendar")}
          subtitle={t("organizer.info.subtitle")}
          ariaLabel={t("organizer.info.aria")}
          testId="organizer-info-calendar"
          sections={organizerInfoContent("calendar")}
          triggerClassName="ml-2"
        />
      </header>
      <ItemsStatus reads={reads} />
      <MonthGrid
        cursor={currentDate}
        stateByDay={stateByDay}
        onPickDate={(day) => onPickDate(openingOf(items, day))}
      />
    </div>
  )
}
