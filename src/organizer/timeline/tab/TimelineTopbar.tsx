import { ArrowUpDown, CalendarRange, ListFilter } from "lucide-react"
import type { ReactNode } from "react"
import { InfoSheet } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { organizerInfoContent } from "@/organizer/items/info"
import { TIMELINE_ZOOMS, type TimelineZoom } from "@/organizer/timeline/scale"
import { SORT_MODES, type TimelineSortMode } from "./model/order"
import { TimelineIconMenu } from "./TimelineIconMenu"

export const KIND_FILTERS = ["all", "task", "event"] as const
export type TimelineKindFilter = (typeof KIND_FILTERS)[number]

const KIND_TEXTS = {
  all: "organizer.timeline_filter_all",
  task: "organizer.timeline_filter_tasks",
  event: "organizer.timeline_filter_events",
} as const

interface TimelineTopbarProps {
  zoom: TimelineZoom
  onZoomChange: (zoom: TimelineZoom) => void
  kindFilter: TimelineKindFilter
  onKindChange: (kind: TimelineKindFilter) => void
  sortBy: TimelineSortMode
  onSortChange: (mode: TimelineSortMode) => void
  /** The selectors and the search. */
  children: ReactNode
}

export function TimelineTopbar(props: TimelineTopbarProps) {
  const { zoom, onZoomChange, kindFilter, onKindChange, sortBy, onSortChange, children } = props
  const { t } = useTranslation()
  return (
    <div
      data-testid="timeline-topbar"
      className="-mx-0.5 flex flex-wrap items-center gap-x-4 gap-y-2 sm:mx-0"
    >
      <TimelineIconMenu
        testId="timeline-sort-menu"
        label={t("organizer.timeline_sort_aria")}
        icon={<ArrowUpDown aria-hidden />}
        header={t("organizer.timeline_sort_header")}
        options={SORT_MODES.map((mode) => ({
          value: mode,
          label: t(`organizer.timeline_sort_${mode}`),
        }))}
        value={sortBy}
        onChange={onSortChange}
      />
      <TimelineIconMenu
        testId="timeline-kind-menu"
        label={t("organizer.timeline_kind_aria")}
        icon={<ListFilter aria-hidden />}
        header={t("organizer.timeline_kind_header")}
        options={KIND_FILTERS.map((kind) => ({ value: kind, label: t(KIND_TEXTS[kind]) }))}
        value={kindFilter}
        onChange={onKindChange}
      />
      <TimelineIconMenu
        testId="timeline-zoom-menu"
        label={t("organizer.timeline_zoom_aria")}
        icon={<CalendarRange aria-hidden />}
        header={t("organizer.timeline_zoom_header")}
        options={TIMELINE_ZOOMS.map((value) => ({
          value,
          label: t(`organizer.timeline_zoom_${value}`),
        }))}
        value={zoom}
        onChange={onZoomChange}
      />
      {children}
      <InfoSheet
        title={t("organizer.tabs.timeline")}
        subtitle={t("organizer.info.subtitle")}
        ariaLabel={t("organizer.info.aria")}
        testId="organizer-info-timeline"
        sections={organizerInfoContent("timeline")}
        triggerClassName="ml-auto"
      />
    </div>
  )
}
