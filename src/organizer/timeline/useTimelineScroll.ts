import { type RefObject, startTransition, useLayoutEffect, useRef, useState } from "react"
import {
  minutesBetween,
  PX_PER_MIN_BY_ZOOM,
  type TimelineZoom,
  type TimeRange,
} from "@/organizer/timeScale"
import { type Band, bandAround, bandOfScreen } from "./model/band"
import { ANCHOR } from "./useScrollToFocus"

interface TimelineScrollInput {
  zoom: TimelineZoom
  range: TimeRange
  /** What is in sight first, where the range holds it. */
  openAt?: Date
}

/** Brings the present into sight at each zoom, and says which stretch is near the screen. */
export function useTimelineScroll(
  scroller: RefObject<HTMLElement | null>,
  { zoom, range: { rangeStart, rangeEnd }, openAt }: TimelineScrollInput,
) {
  const [band, setBand] = useState<Band>({ fromPx: 0, toPx: 0 })
  const shown = useRef<{ zoom: TimelineZoom; rangeStart: Date }>(null)

  /** What lies beside the screen can wait for a finger that is moving. */
  function follow() {
    const element = scroller.current
    if (!element) return
    const next = bandAround(element.scrollTop, element.clientHeight)
    startTransition(() =>
      setBand((last) => (last.fromPx === next.fromPx && last.toPx === next.toPx ? last : next)),
    )
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: only another scale moves the timeline
  useLayoutEffect(() => {
    const element = scroller.current
    const before = shown.current
    shown.current = { zoom, rangeStart }
    if (!element) return
    const pxPerMin = PX_PER_MIN_BY_ZOOM[zoom]
    if (before?.zoom === zoom) {
      // Another arc or a new day: the same hours stay under the eyes.
      element.scrollTop += minutesBetween(rangeStart, before.rangeStart) * pxPerMin
    } else if (!before && openAt && openAt >= rangeStart && openAt < rangeEnd) {
      element.scrollTop = minutesBetween(rangeStart, openAt) * pxPerMin
    } else {
      const now = minutesBetween(rangeStart, new Date()) * pxPerMin
      element.scrollTop = Math.max(0, now - ANCHOR * element.clientHeight)
    }
    setBand(bandOfScreen(element.scrollTop, element.clientHeight))
    follow()
  }, [zoom, rangeStart.getTime()])

  return { band, onScroll: follow }
}
