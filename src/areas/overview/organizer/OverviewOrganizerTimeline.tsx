import { startOfDay } from "date-fns"
import { useMemo, useState } from "react"
import { useTranslation } from "@/i18n"
import { useMotionAllowed } from "@/live/views"
import { useArcDays, useColumnCount } from "@/organizer/items/preferences"
import { ItemsStatus, useOrganizerMutations, useOrganizerQueries } from "@/organizer/items/queries"
import {
  assignTimelineLanes,
  createTimelineItemActions,
  type TimelineItem,
  type TimelineLanes,
  useDayFixedNow,
  useNowTicker,
  useTimelineItems,
} from "@/organizer/items/schedule"
import { TimelineClipDetailSheet } from "@/organizer/items/sheet"
import { computeFetchRange } from "@/organizer/page/calendar"
import { MIN_CLIP_HEIGHT_PX } from "@/organizer/timeline/clips"
import { compareReelTargets, type ReelState, reelTargetsForLane } from "@/organizer/timeline/rays"
import { type TimeRange, visibleRangeForZoom } from "@/organizer/timeline/scale"
import { TimelineView, usePageActive } from "@/organizer/timeline/view"
import { useReelFocusTour } from "./useReelFocusTour"

const LANE_MIN_PX = 64

/** Today's part of the organizer, to be looked at. While nobody touches it, it shows what is due. */
export function OverviewOrganizerTimeline({ isCurrent }: { isCurrent: boolean }) {
  const { t } = useTranslation()
  const now = useNowTicker()
  const today = useDayFixedNow()
  const { arcDays } = useArcDays()
  const { count: columnCount } = useColumnCount()
  const { items, lanes, reads } = useOverviewItems(now, today, arcDays)
  const todayStart = useMemo(() => startOfDay(today), [today])
  const range = useMemo(
    () => visibleRangeForZoom(todayStart, "day", arcDays),
    [todayStart, arcDays],
  )
  const [selectedId, setSelectedId] = useState<string | null>(null)
  // Below the timeline stand the alarms.
  const actions = createTimelineItemActions(useOrganizerMutations("top-center"))
  const close = () => setSelectedId(null)

  const isSeen = usePageActive()
  const motion = useMotionAllowed()
  const run = isCurrent && isSeen && motion
  const list = useMemo(
    () => tourList({ items, lanes, arcDays, nowMs: now.getTime() }, columnCount, range),
    [items, lanes, arcDays, now, columnCount, range],
  )
  const { shown, focus, pause } = useReelFocusTour({ list, run })
  const reelStates: ReelState[] = shown
    ? [
        {
          reelIndex: lanes.get(shown.item.id)?.laneIndex ?? 0,
          // Each arrival is a target of its own, and gets its own ray.
          target: { ...shown.item, id: `${shown.item.id}#${shown.step}` },
        },
      ]
    : []

  return (
    <section
      data-testid="ov2-organizer-page"
      aria-label={t("nav.organizer")}
      onPointerDown={pause}
      className="flex h-full flex-col gap-2"
    >
      <ItemsStatus reads={reads} />
      <div className="relative min-h-0 flex-1">
        <div className="absolute inset-0">
          <TimelineView
            className="rounded-2xl"
            zoom="day"
            range={range}
            todayStart={todayStart}
            items={items}
            lanes={lanes}
            columnCount={columnCount}
            laneMinPx={LANE_MIN_PX}
            selectedItemId={selectedId}
            onItemClick={({ id }) => setSelectedId(id)}
            reelStates={run ? reelStates : null}
            rayShotCount={1}
            focus={run ? focus : null}
            nowMarker={now}
          />
        </div>
      </div>
      <TimelineClipDetailSheet
        item={items.find(({ id }) => id === selectedId) ?? null}
        onClose={close}
        actions={actions}
        onSaved={close}
      />
    </section>
  )
}

function useOverviewItems(now: Date, today: Date, arcDays: number) {
  const loaded = computeFetchRange({ now: today, arcDays, currentDate: today, viewMode: "month" })
  const { tasks, events, tasksRead, eventsRead } = useOrganizerQueries({
    tasksQueryParams: loaded,
    eventsQueryParams: loaded,
  })
  const items = useTimelineItems({ tasks, events, now })
  const lanes = useMemo(() => assignTimelineLanes(items), [items])
  return { items, lanes, reads: [tasksRead, eventsRead] }
}

interface TourSource {
  items: readonly TimelineItem[]
  lanes: TimelineLanes
  arcDays: number
  nowMs: number
}

/** What the tour visits: each column's targets, the most urgent first. */
function tourList(source: TourSource, columnCount: number, range: TimeRange): TimelineItem[] {
  const lastStart = range.rangeEnd.getTime() - MIN_CLIP_HEIGHT_PX * 60_000
  return Array.from({ length: columnCount }, (_, lane) => reelTargetsForLane(source, lane))
    .flat()
    .filter(({ start }) => start >= range.rangeStart && start.getTime() <= lastStart)
    .sort((a, b) => compareReelTargets(a, b, source.nowMs))
}
