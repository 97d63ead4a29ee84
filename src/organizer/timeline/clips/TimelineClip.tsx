import { format } from "date-fns"
import { type MouseEvent, memo } from "react"
import { writtenDate } from "@/i18n"
import { type TimelineItem, writtenEnd } from "@/organizer/items/schedule"
import { minutesBetween, PX_PER_MIN_BY_ZOOM, type TimelineZoom } from "@/organizer/timeline/scale"
import { type ClipTouch, NO_TOUCH } from "./model/clipTouch"
import { clipHeight, laneStyle, stretchedHeight } from "./model/geometry"
import { type Place, placeOf } from "./model/place"
import type { ClipHandlers } from "./useClipTouch"
import "./clips.css"

interface TimelineClipProps {
  item: TimelineItem
  kindLabel: string
  /** The rest of it isn't seen. */
  isTitleOnly: boolean
  zoom: TimelineZoom
  /** 1.3 where the text is 130 % of its usual size. */
  textScale: number
  topPx: number
  laneIndex: number
  laneCount: number
  /** Selected: it comes forward, and stays where it is. */
  expanded: boolean
  /** None where nothing can be changed. */
  handlers?: ClipHandlers
  touch?: ClipTouch
  /** Where it was dropped, until that is saved. */
  dropped?: Place
  onClick: (event: MouseEvent<HTMLElement>) => void
}

/** Below this height there is room for two lines: the title and the time. */
const ROOMY_PX = 54
const TITLE_LINE_PX = 16
/** The time column doesn't name the days: a clip on its way says on which it would land. */
const DAYS_UNSEEN: ReadonlySet<TimelineZoom> = new Set(["month", "year"])

const DAY = { day: "numeric", month: "short" } as const

/** Without any state of its own: a year has thousands of them. */
export const TimelineClip = memo(function TimelineClip(props: TimelineClipProps) {
  const { item, kindLabel, zoom, topPx, laneIndex, laneCount, expanded, dropped, onClick } = props
  const { isTitleOnly, textScale, touch = NO_TOUCH } = props
  const handlers = expanded ? undefined : props.handlers
  const place = dropped ?? placeOf(item, touch, zoom)
  const shiftPx =
    touch.kind === "dragging"
      ? touch.deltaPx
      : minutesBetween(item.start, place.start) * PX_PER_MIN_BY_ZOOM[zoom]
  const height =
    touch.kind === "resizing"
      ? stretchedHeight(item.durationMin, touch.deltaPx, zoom)
      : clipHeight(place.durationMin, zoom)
  const roomForLines = height / textScale - ROOMY_PX
  const titleLines = Math.max(1, Math.floor(roomForLines / TITLE_LINE_PX) + 1)

  return (
    <button
      type="button"
      data-testid="timeline-clip"
      data-item-id={item.id}
      data-kind={item.kind}
      data-state={item.state}
      data-expanded={expanded}
      data-dragging={touch.kind === "dragging"}
      data-resizing={touch.kind === "resizing"}
      // Not yet saved where it was dropped.
      aria-busy={dropped !== undefined}
      aria-label={`${kindLabel} ${item.title} ${format(item.start, "HH:mm")}`}
      className="timeline-clip"
      style={{
        ...laneStyle(laneIndex, laneCount),
        top: topPx,
        height,
        translate: shiftPx === 0 ? undefined : `0 ${shiftPx}px`,
      }}
      onClick={onClick}
      onContextMenu={(event) => touch.kind !== "idle" && event.preventDefault()}
      {...handlers}
    >
      {roomForLines >= 0 && <span className="timeline-clip-kind">{kindLabel}</span>}
      <span className="timeline-clip-name">
        <span
          className={titleLines > 1 ? "timeline-clip-title" : "block truncate timeline-clip-title"}
          style={titleLines > 1 ? { WebkitLineClamp: titleLines } : undefined}
        >
          {item.title}
        </span>
      </span>
      {!isTitleOnly && (
        <>
          <span className="timeline-clip-time">
            {touch.kind === "dragging" && DAYS_UNSEEN.has(zoom) && (
              <span>{`${writtenDate(place.start, DAY)}\u00a0`}</span>
            )}
            <span>{format(place.start, "HH:mm")}</span>
            {place.durationMin > 0 && <span>{`\u00a0— ${writtenEnd(place, DAY)}`}</span>}
          </span>
          {handlers && (
            <span data-testid="timeline-clip-resize-band" className="timeline-clip-band" />
          )}
        </>
      )}
    </button>
  )
})
