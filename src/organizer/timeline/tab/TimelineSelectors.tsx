import { Clock, Columns3, Minus, Plus } from "lucide-react"
import { Button } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { ARC_DAYS_CHOICES, isColumnCount } from "@/organizer/data/records"
import type { ColumnRemoval } from "@/organizer/items/preferences"
import { TimelineIconMenu, TimelineTool, ToolHeader } from "./TimelineIconMenu"

interface TimelineColumnSelectorProps {
  count: number
  removal: ColumnRemoval
  onIncrement: () => void
  onDecrement: () => void
}

export function TimelineColumnSelector(props: TimelineColumnSelectorProps) {
  const { count, removal, onIncrement, onDecrement } = props
  const { t } = useTranslation()
  return (
    <TimelineTool
      testId="timeline-column-selector"
      label={t("organizer.timeline_column_selector_aria")}
      icon={<Columns3 aria-hidden />}
    >
      <ToolHeader>
        {t("organizer.timeline_columns_header")}:{" "}
        <span data-testid="column-selector-count">{count}</span>
      </ToolHeader>
      <div className="flex gap-1.5 p-1">
        <Button
          variant="secondary"
          data-testid="column-selector-add"
          disabled={!isColumnCount(count + 1)}
          onClick={onIncrement}
        >
          <Plus aria-hidden />
          {t("organizer.timeline_columns_add")}
        </Button>
        <Button
          variant="secondary"
          data-testid="column-selector-remove"
          disabled={!removal.allowed}
          onClick={onDecrement}
        >
          <Minus aria-hidden />
          {t("organizer.timeline_columns_remove")}
        </Button>
      </div>
      {!removal.allowed && removal.blockingCount > 0 && (
        <p
          data-testid="column-selector-blocked-message"
          className="max-w-60 px-2 pt-1 pb-2 text-xs text-warn"
        >
          {t("organizer.timeline_columns_remove_blocked", { count: removal.blockingCount })}
        </p>
      )}
    </TimelineTool>
  )
}

const ARC_TEXTS = {
  7: "organizer.timeline_arc_1w",
  30: "organizer.timeline_arc_1m",
  90: "organizer.timeline_arc_3m",
  180: "organizer.timeline_arc_6m",
  365: "organizer.timeline_arc_12m",
} as const

interface TimelineArcSelectorProps {
  arcDays: number
  onChange: (days: number) => void
}

export function TimelineArcSelector({ arcDays, onChange }: TimelineArcSelectorProps) {
  const { t } = useTranslation()
  return (
    <TimelineIconMenu<number>
      testId="timeline-arc-selector"
      optionTestId="arc-option-"
      label={t("organizer.timeline_arc_aria")}
      icon={<Clock aria-hidden />}
      header={t("organizer.timeline_arc_header")}
      options={ARC_DAYS_CHOICES.map((days) => ({ value: days, label: t(ARC_TEXTS[days]) }))}
      value={arcDays}
      onChange={onChange}
    />
  )
}
