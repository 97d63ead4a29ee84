import { startOfDay } from "date-fns"
import { type ReactNode, useCallback, useMemo, useState } from "react"
import { useColumnCount } from "@/organizer/items/preferences"
import type {
  OrganizerEventView,
  OrganizerTaskView,
  useOrganizerMutations,
} from "@/organizer/items/queries"
import {
  announceOnTimeline,
  assignTimelineLanes,
  createTimelineItemActions,
  endOf,
  useNowTicker,
  useTimelineItems,
} from "@/organizer/items/schedule"
import { TimelineClipDetailSheet } from "@/organizer/items/sheet"
import { useStatusReels } from "@/organizer/timeline/rays"
import { type TimelineZoom, visibleRangeForZoom } from "@/organizer/timeline/scale"
import { type TimelineEditing, TimelineView, usePageActive } from "@/organizer/timeline/view"
import { sortTimelineItems, type TimelineSortMode } from "./model/order"
import { TimelineSearch } from "./TimelineSearch"
import { TimelineArcSelector, TimelineColumnSelector } from "./TimelineSelectors"
import { type TimelineKindFilter, TimelineTopbar } from "./TimelineTopbar"

interface OrganizerTimelineProps {
  tasks: readonly OrganizerTaskView[]
  events: readonly OrganizerEventView[]
  mutations: ReturnType<typeof useOrganizerMutations>
  onTapHoldCreate: TimelineEditing["onCreate"]
  arcDays: number
  setArcDays: (days: number) => void
  /** The day that was picked for this visit; else it is about now. */
  openAt?: Date
  /** Stands above the timeline while its items aren't known. */
  status: ReactNode
}

/** The organizer's first view. What is chosen here, but for columns and arc, lasts for the visit. */
export function OrganizerTimeline(props: OrganizerTimelineProps) {
  const { tasks, events, onTapHoldCreate, arcDays, setArcDays, status, openAt } = props
  const updateTask = props.mutations.taskUpdateMutation.mutateAsync
  const updateEvent = props.mutations.eventUpdateMutation.mutateAsync
  const [kind, setKind] = useState<TimelineKindFilter>("all")
  const [sortBy, setSortBy] = useState<TimelineSortMode>("date")
  const [selectedId, setSelectedId] = useState<string | null>(null)

  const now = useNowTicker()
  const todayMs = startOfDay(now).getTime()
  const todayStart = useMemo(() => new Date(todayMs), [todayMs])
  const [zoom, setZoom] = useState<TimelineZoom>("day")
  const range = useMemo(
    () => visibleRangeForZoom(todayStart, zoom, arcDays, openAt),
    [todayStart, zoom, arcDays, openAt],
  )
  const items = useTimelineItems({ tasks, events, now })
  const shown = useMemo(
    () =>
      sortTimelineItems(
        items.filter(
          (item) =>
            (kind === "all" || item.kind === kind) &&
            item.start < range.rangeEnd &&
            endOf(item) >= range.rangeStart,
        ),
        sortBy,
      ),
    [items, kind, range, sortBy],
  )
  const lanes = useMemo(() => assignTimelineLanes(shown), [shown])
  const columns = useColumnCount()
  const isActive = usePageActive()
  const reelStates = useStatusReels({
    items,
    reelCount: columns.count,
    arcDays,
    nowMs: now.getTime(),
    isActive,
  })

  const actions = createTimelineItemActions(props.mutations)
  const editing = useMemo<TimelineEditing>(
    () => ({
      clips: {
        onMove: ({ kind, id }, start) =>
          kind === "task"
            ? updateTask({ taskId: id, payload: { due_date: start.toISOString() } })
            : updateEvent({ eventId: id, payload: { date: start.toISOString() } }),
        onResize: ({ kind, id }, duration_min) =>
          kind === "task"
            ? updateTask({ taskId: id, payload: { duration_min } })
            : updateEvent({ eventId: id, payload: { duration_min } }),
      },
      onZoomChange: setZoom,
      onCreate: onTapHoldCreate,
    }),
    [updateTask, updateEvent, onTapHoldCreate],
  )
  const select = useCallback((item: { id: string }) => setSelectedId(item.id), [])
  const unselect = () => setSelectedId(null)

  return (
    <div data-testid="organizer-timeline" className="flex h-full flex-col gap-3">
      <TimelineTopbar
        zoom={zoom}
        onZoomChange={setZoom}
        kindFilter={kind}
        onKindChange={setKind}
        sortBy={sortBy}
        onSortChange={setSortBy}
      >
        <TimelineColumnSelector
          count={columns.count}
          removal={columns.canDecrement(items)}
          onIncrement={columns.increment}
          onDecrement={() => columns.decrement(items)}
        />
        <TimelineArcSelector arcDays={arcDays} onChange={setArcDays} />
        <TimelineSearch
          items={items}
          onSelect={(item) => {
            select(item)
            announceOnTimeline(item.title)
          }}
        />
      </TimelineTopbar>
      {status}
      <div className="-mx-4 min-h-0 flex-1 sm:mx-0">
        <TimelineView
          // Another picked day, or now again, is another place to begin at.
          key={openAt?.getTime()}
          className="border-x-0 sm:rounded-2xl sm:border-x"
          openAt={openAt}
          zoom={zoom}
          range={range}
          todayStart={todayStart}
          items={shown}
          lanes={lanes}
          columnCount={columns.count}
          selectedItemId={selectedId}
          onItemClick={select}
          editing={editing}
          reelStates={isActive ? reelStates : null}
        />
      </div>
      <TimelineClipDetailSheet
        item={items.find(({ id }) => id === selectedId) ?? null}
        onClose={unselect}
        actions={actions}
        onSaved={unselect}
      />
    </div>
  )
}
