import { type MouseEvent, useCallback, useRef, useState } from "react"
import { useTranslation } from "@/i18n"
import type { TimelineItem, TimelineLanes } from "@/organizer/items/schedule"
import type { TimelineZoom } from "@/organizer/timeline/scale"
import { type DrawnClip, drawnClips } from "./model/drawnClips"
import { isSamePlace, type Place, placeOf } from "./model/place"
import { TimelineClip } from "./TimelineClip"
import { type HeldClip, useClipTouch } from "./useClipTouch"
import { useGradually } from "./useGradually"

export interface ClipWrites {
  /** The promise is broken when nothing was saved. */
  onMove: (item: TimelineItem, start: Date) => Promise<unknown>
  onResize: (item: TimelineItem, durationMin: number) => Promise<unknown>
}

interface TimelineClipsProps {
  items: readonly TimelineItem[]
  lanes: TimelineLanes
  laneCount: number
  zoom: TimelineZoom
  topOf: (item: TimelineItem) => number
  /** Whether it is worth drawing. */
  isNear: (item: TimelineItem) => boolean
  /** What stands here is drawn first. */
  middlePx: number
  selectedItemId: string | null
  onItemClick: (item: TimelineItem) => void
  writes?: ClipWrites
}

export function TimelineClips(props: TimelineClipsProps) {
  const { items, lanes, laneCount, zoom, topOf, isNear, middlePx, writes } = props
  const { selectedItemId, onItemClick } = props
  const { t } = useTranslation()
  const [textScale] = useState(readTextScale)
  const kinds = {
    task: t("organizer.timeline_kind_task"),
    event: t("organizer.timeline_kind_event"),
  }
  const { dropped, drop } = useDroppedClips(items, zoom, writes)
  const { held, handlers, endsDrag } = useClipTouch(drop)
  const isHeld = held.touch.kind !== "idle"
  const laneOf = ({ id }: TimelineItem) => lanes.get(id)?.laneIndex ?? 0

  const latest = useRef({ items, endsDrag, onItemClick })
  latest.current = { items, endsDrag, onItemClick }
  const open = useCallback((event: MouseEvent<HTMLElement>) => {
    const { items, endsDrag, onItemClick } = latest.current
    const item = items.find(({ id }) => id === event.currentTarget.dataset.itemId)
    if (item && !endsDrag(event)) onItemClick(item)
  }, [])

  // A clip that is taken out of the page takes the finger's events with it.
  const isKept = ({ id }: TimelineItem) => id === selectedItemId || (isHeld && id === held.itemId)
  const near = items.filter((item) => isKept(item) || isNear(item))
  const clips = drawnClips(near, { laneOf, topOf, isKept })
  const away = ({ item }: DrawnClip) => (isKept(item) ? -1 : Math.abs(topOf(item) - middlePx))
  const shown = useGradually(clips.toSorted((a, b) => away(a) - away(b)).map(({ item }) => item.id))

  return clips
    .filter(({ item }) => shown.has(item.id))
    .map(({ item, isTitleOnly }) => (
      <TimelineClip
        key={item.id}
        item={item}
        isTitleOnly={isTitleOnly}
        kindLabel={kinds[item.kind]}
        zoom={zoom}
        textScale={textScale}
        topPx={topOf(item)}
        laneIndex={laneOf(item)}
        laneCount={laneCount}
        expanded={item.id === selectedItemId}
        handlers={writes && handlers}
        touch={item.id === held.itemId ? held.touch : undefined}
        dropped={dropped.get(item.id)?.place}
        onClick={open}
      />
    ))
}

const readTextScale = () =>
  Number.parseFloat(getComputedStyle(document.documentElement).fontSize) / 16 || 1

interface Dropped {
  place: Place
  /** Where it was taken from. */
  from: Place
}

/** A dropped clip stays where it was dropped until the stored item has followed it there. */
function useDroppedClips(
  items: readonly TimelineItem[],
  zoom: TimelineZoom,
  writes: ClipWrites | undefined,
) {
  const [dropped, setDropped] = useState<ReadonlyMap<string, Dropped>>(new Map())
  if (dropped.size > 0) {
    const waiting = [...dropped].filter(([id, { from }]) => {
      const item = items.find((item) => item.id === id)
      return item && isSamePlace(item, from)
    })
    if (waiting.length < dropped.size) setDropped(new Map(waiting))
  }

  async function drop({ itemId, touch }: HeldClip) {
    const item = items.find(({ id }) => id === itemId)
    if (!item || !writes) return
    const place = placeOf(item, touch, zoom)
    if (isSamePlace(place, item)) return
    setDropped((last) => new Map(last).set(itemId, { place, from: item }))
    try {
      await (touch.kind === "dragging"
        ? writes.onMove(item, place.start)
        : writes.onResize(item, place.durationMin))
    } catch {
      // The failure has been told; the clip goes back to where it is stored.
      setDropped((last) => new Map([...last].filter(([id]) => id !== itemId)))
    }
  }
  return { dropped, drop }
}
