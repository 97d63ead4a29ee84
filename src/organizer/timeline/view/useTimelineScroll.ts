import { type RefObject, startTransition, useLayoutEffect, useRef, useState } from "react"
import {
  minutesBetween,
  PX_PER_MIN_BY_ZOOM,
  type TimelineZoom,
  type TimeRange,
} from "@/organizer/timeline/scale"
import { followViewport } from "./followViewport"
import { type Band, bandAround, isSameBand, NOTHING } from "./model/band"
import { NAME_PX } from "./TimelineGutter"
import { ANCHOR } from "./useScrollToFocus"

interface TimelineScrollInput {
  zoom: TimelineZoom
  range: TimeRange
  /** What each scale begins with, where its range holds it; else it is now. */
  openAt?: Date
}

/** Brings the present into sight at each zoom, and says which stretch is near the screen. */
export function useTimelineScroll(
  scroller: RefObject<HTMLElement | null>,
  { zoom, range: { rangeStart, rangeEnd }, openAt }: TimelineScrollInput,
): Band {
  const scale = `${zoom} ${rangeStart.getTime()}`
  const [near, setNear] = useState({ scale, band: NOTHING })
  const shown = useRef<{ zoom: TimelineZoom; rangeStart: Date; topPx: number }>(null)

  const look = (element: HTMLElement) => {
    const { scrollTop, clientHeight } = element
    shown.current = { zoom, rangeStart, topPx: scrollTop }
    const band = bandAround(scrollTop, clientHeight)
    setNear((last) =>
      last.scale === scale && isSameBand(last.band, band) ? last : { scale, band },
    )
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: only another scale moves the timeline
  useLayoutEffect(() => {
    const element = scroller.current
    if (!element) return
    const before = shown.current
    const pxPerMin = PX_PER_MIN_BY_ZOOM[zoom]
    const topOf = (at: Date) => minutesBetween(rangeStart, at) * pxPerMin
    // Another arc or a new day: the same hours stay under the eyes. The element itself has
    // forgotten them when it has become shorter.
    const sameHours = before?.zoom === zoom ? before.topPx + topOf(before.rangeStart) : null
    if (sameHours !== null && sameHours >= 0 && sameHours < topOf(rangeEnd)) {
      element.scrollTop = sameHours
    } else if (openAt && openAt >= rangeStart && openAt < rangeEnd) {
      element.scrollTop = Math.max(0, topOf(openAt) - NAME_PX)
    } else {
      element.scrollTop = Math.max(0, topOf(new Date()) - ANCHOR * element.clientHeight)
    }
    look(element)
    // What lies beside the screen can wait for a finger that is moving.
    return followViewport(element, () => startTransition(() => look(element)))
  }, [scale])

  // Pixels of another scale mean other hours.
  return near.scale === scale ? near.band : NOTHING
}
