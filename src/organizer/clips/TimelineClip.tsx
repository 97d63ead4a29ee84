import { format } from "date-fns"
import { memo, useEffect, useState } from "react"
import { useTranslation } from "@/i18n"
import { endOf, type TimelineItem } from "@/organizer/timelineItems"
import { minutesBetween, PX_PER_MIN_BY_ZOOM, type TimelineZoom } from "@/organizer/timeScale"
import { type ClipTouch, resizedDuration, snapDraggedStart } from "./model/clipTouch"
import { clipHeight, laneStyle, stretchedHeight } from "./model/geometry"
import { useClipTouch } from "./useClipTouch"
import "./clips.css"

export interface ClipWrites {
  /** The promise is broken when nothing was saved. */
  onMove: (item: TimelineItem, start: Date) => Promise<unknown>
  onResize: (item: TimelineItem, durationMin: number) => Promise<unknown>
}

interface TimelineClipProps {
  item: TimelineItem
  zoom: TimelineZoom
  topPx: number
  laneIndex: number
  laneCount: number
  /** Selected: it comes forward, and stays where it is. */
  expanded: boolean
  onClick: (item: TimelineItem) => void
  writes?: ClipWrites
  /** A clip that is held must not be taken out of the page. */
  onHold?: (itemId: string | null) => void
}

/** Below this height there is room for two lines: the title and the time. */
const ROOMY_PX = 54
const TITLE_LINE_PX = 16

export const TimelineClip = memo(function TimelineClip(props: TimelineClipProps) {
  const { item, zoom, topPx, laneIndex, laneCount, expanded, onClick, writes, onHold } = props
  const { t } = useTranslation()
  const [dropped, setDropped] = useDropped(item)
  const { touch, handlers, endsDrag } = useClipTouch({
    enabled: Boolean(writes) && !expanded,
    onDrop: (touch) => void drop(placeOf(item, touch, zoom)),
  })
  const isHeld = touch.kind === "dragging" || touch.kind === "resizing"
  const place = dropped ?? placeOf(item, touch, zoom)

  useEffect(() => {
    if (!isHeld) return
    onHold?.(item.id)
    return () => onHold?.(null)
  }, [isHeld, item.id, onHold])

  async function drop({ start, durationMin }: Place) {
    const isMoved = start.getTime() !== item.start.getTime()
    if (!writes || (!isMoved && durationMin === item.durationMin)) return
    setDropped({ start, durationMin })
    try {
      await (isMoved ? writes.onMove(item, start) : writes.onResize(item, durationMin))
    } catch {
      // The failure has been told; the clip goes back to where it is stored.
      setDropped(null)
    }
  }

  const shiftPx =
    touch.kind === "dragging"
      ? touch.deltaPx
      : minutesBetween(item.start, place.start) * PX_PER_MIN_BY_ZOOM[zoom]
  const height =
    touch.kind === "resizing"
      ? stretchedHeight(item.durationMin, touch.deltaPx, zoom)
      : clipHeight(place.durationMin, zoom)
  const titleLines = Math.max(1, Math.floor((height - ROOMY_PX) / TITLE_LINE_PX) + 1)
  const kind = t(`organizer.timeline_kind_${item.kind}`)
  const start = format(place.start, "HH:mm")

  return (
    <button
      type="button"
      data-testid="timeline-clip"
      data-kind={item.kind}
      data-state={item.state}
      data-expanded={expanded}
      data-dragging={touch.kind === "dragging"}
      data-resizing={touch.kind === "resizing"}
      data-fixed={!writes || expanded}
      data-roomy={height >= ROOMY_PX}
      // Not yet saved where it was dropped.
      aria-busy={dropped !== null}
      aria-label={`${kind} ${item.title} ${format(item.start, "HH:mm")}`}
      className="timeline-clip"
      style={{
        ...laneStyle(laneIndex, laneCount),
        top: topPx,
        height,
        translate: `0 ${shiftPx}px`,
      }}
      onClick={() => endsDrag() || onClick(item)}
      onContextMenu={(event) => touch.kind !== "idle" && event.preventDefault()}
      {...handlers}
    >
      <span className="timeline-clip-kind">{kind}</span>
      <span
        className={titleLines > 1 ? "timeline-clip-title" : "truncate timeline-clip-title"}
        style={{ WebkitLineClamp: titleLines }}
      >
        {item.title}
      </span>
      <span className="timeline-clip-time">
        {start}
        {place.durationMin > 0 && (
          <span className="timeline-clip-end">{` — ${format(endOf(place), "HH:mm")}`}</span>
        )}
      </span>
      {writes && !expanded && (
        <span data-testid="timeline-clip-resize-band" className="timeline-clip-band" />
      )}
    </button>
  )
})

type Place = Pick<TimelineItem, "start" | "durationMin">

/** Where the item would be if the finger were lifted now. */
function placeOf({ start, durationMin }: Place, touch: ClipTouch, zoom: TimelineZoom): Place {
  if (!("deltaPx" in touch) || touch.deltaPx === 0) return { start, durationMin }
  return touch.kind === "dragging"
    ? { start: snapDraggedStart(start, touch.deltaPx, zoom), durationMin }
    : { start, durationMin: resizedDuration(durationMin, touch.deltaPx, zoom) }
}

/** A dropped clip stays where it was dropped until the stored item has followed it there. */
function useDropped({ start, durationMin }: Place) {
  const stored = `${start.getTime()} ${durationMin}`
  const [dropped, setDropped] = useState<{ place: Place; stored: string } | null>(null)
  if (dropped && dropped.stored !== stored) setDropped(null)
  return [
    dropped?.place ?? null,
    (place: Place | null) => setDropped(place && { place, stored }),
  ] as const
}
