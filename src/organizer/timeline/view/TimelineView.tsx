import { useEffect, useMemo, useRef } from "react"
import { cn, keyboardScroll } from "@/core/ui"
import type { TimelineItem, TimelineLanes } from "@/organizer/items/schedule"
import {
  CLIP_TOP_OFFSET_PX,
  type ClipWrites,
  clipHeight,
  TimelineClips,
} from "@/organizer/timeline/clips"
import type { ReelState } from "@/organizer/timeline/rays"
import {
  minutesBetween,
  PX_PER_MIN_BY_ZOOM,
  type TimelineZoom,
  type TimeRange,
} from "@/organizer/timeline/scale"
import { isInBand, middleOf } from "./model/band"
import { ScrollingRays } from "./ScrollingRays"
import { TimelineGrid } from "./TimelineGrid"
import { TimelineGutter } from "./TimelineGutter"
import { useLiveScroll } from "./useLiveScroll"
import { useScrollToFocus } from "./useScrollToFocus"
import { useTapCreation } from "./useTapCreation"
import { useTimelineScroll } from "./useTimelineScroll"
import "./timeline.css"

const LANE_MIN_PX = 80

/** What can be changed on the timeline itself. */
export interface TimelineEditing {
  clips: ClipWrites
  onZoomChange: (zoom: TimelineZoom) => void
  onCreate: (start: Date, durationMin: number, laneIndex: number) => void
}

interface TimelineFocus {
  key: string
  item: Pick<TimelineItem, "id" | "start">
  onArrive: () => void
}

interface TimelineViewProps {
  className?: string
  zoom: TimelineZoom
  range: TimeRange
  todayStart: Date
  /** What each scale begins with; else it is now. */
  openAt?: Date
  /** Later ones cover earlier ones. */
  items: readonly TimelineItem[]
  lanes: TimelineLanes
  columnCount: number
  laneMinPx?: number
  selectedItemId: string | null
  onItemClick: (item: TimelineItem) => void
  /** Without it the timeline is only to be looked at. */
  editing?: TimelineEditing
  /** None while nobody sees them. */
  reelStates: readonly ReelState[] | null
  rayShotCount?: number
  focus?: TimelineFocus | null
  /** Draws a line at this time. */
  nowMarker?: Date
}

/** Time runs downward, and the grower's columns stand side by side. */
export function TimelineView(props: TimelineViewProps) {
  const { zoom, range, todayStart, items, lanes, laneMinPx = LANE_MIN_PX, focus = null } = props
  const { selectedItemId, onItemClick, editing, reelStates, rayShotCount, nowMarker, className } =
    props
  const scroller = useRef<HTMLDivElement>(null)
  const lanesRef = useRef<HTMLDivElement>(null)
  const band = useTimelineScroll(scroller, { zoom, range, openAt: props.openAt })
  const pxPerMin = PX_PER_MIN_BY_ZOOM[zoom]
  const topOf = (at: Date) => minutesBetween(range.rangeStart, at) * pxPerMin
  const clipTop = (item: Pick<TimelineItem, "start">) => topOf(item.start) + CLIP_TOP_OFFSET_PX
  const laneOf = ({ id }: Pick<TimelineItem, "id">) => lanes.get(id)?.laneIndex ?? 0
  const firstLane = lanes.values().next().value
  const laneCount = Math.max(props.columnCount, firstLane?.totalLanes ?? 0)
  const lanesInUse = useMemo(() => {
    const used = new Set([...lanes.values()].map(({ laneIndex }) => laneIndex))
    return Array.from({ length: laneCount }, (_, lane) => used.has(lane))
  }, [lanes, laneCount])

  // At the year's scale a pixel takes hours.
  useLiveScroll(scroller, pxPerMin, zoom !== "year")
  useScrollToFocus(
    scroller,
    focus && {
      ...focus,
      topPx: isIn(range, focus.item.start) ? clipTop(focus.item) : null,
      laneIndex: laneOf(focus.item),
      laneCount,
    },
  )
  useEffect(() => keyboardScroll(scroller.current), [])
  const creation = useTapCreation({ lanesRef, zoom, range, laneCount, editing })

  return (
    <div
      data-testid="timeline-glass-container"
      className={cn("isolate h-full overflow-hidden border bg-background", className)}
    >
      <div
        ref={scroller}
        data-testid="timeline-scroll"
        data-timeline-scroller
        className="timeline-scroller"
        {...creation.handlers}
      >
        <div className="flex min-w-full" style={{ width: "max-content" }}>
          <TimelineGutter zoom={zoom} range={range} todayStart={todayStart} band={band} />
          <div
            ref={lanesRef}
            data-testid="timeline-lanes-inner"
            className="timeline-lanes"
            style={{
              height: topOf(range.rangeEnd),
              // In large text, a clip's time needs a wider lane.
              minWidth: `calc(${laneCount} * max(${laneMinPx}px, 3.75rem))`,
            }}
          >
            <TimelineGrid zoom={zoom} range={range} lanesInUse={lanesInUse} band={band} />
            {nowMarker && (
              <div
                data-testid="timeline-now-line"
                className="timeline-now-line"
                style={{ top: topOf(nowMarker) }}
              />
            )}
            <TimelineClips
              items={items}
              lanes={lanes}
              laneCount={laneCount}
              zoom={zoom}
              topOf={clipTop}
              isNear={(item) => isInBand(band, clipTop(item), clipHeight(item.durationMin, zoom))}
              middlePx={middleOf(band)}
              selectedItemId={selectedItemId}
              onItemClick={onItemClick}
              writes={editing?.clips}
            />
            {reelStates && (
              <ScrollingRays
                scroller={scroller}
                reelStates={reelStates}
                rangeStart={range.rangeStart}
                pxPerMin={pxPerMin}
                laneCount={laneCount}
                shotCount={rayShotCount}
              />
            )}
            {creation.preview}
          </div>
        </div>
      </div>
    </div>
  )
}

const isIn = ({ rangeStart, rangeEnd }: TimeRange, at: Date) => at >= rangeStart && at <= rangeEnd
