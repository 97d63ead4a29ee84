import { type MouseEvent, type RefObject, type TouchEvent, type UIEvent, useRef } from "react"
import type { TimelineZoom } from "@/organizer/timeline/scale"
import {
  distance,
  NO_SURFACE_TOUCH,
  type Point,
  pinchedZoom,
  type SurfaceTouch,
  surfaceDown,
  surfaceMove,
  tappedPoint,
} from "./model/surfaceTouch"

/** So soon after a scroll, the next one was still to come. */
const ROLLING_MS = 100

interface TimelineGesturesInput {
  lanesRef: RefObject<HTMLElement | null>
  zoom: TimelineZoom
  onZoomChange: (zoom: TimelineZoom) => void
  /** In the lanes' own pixels. */
  onTap: (point: Point) => void
}

const fingersOf = ({ touches }: TouchEvent): Point[] =>
  Array.from(touches, ({ clientX, clientY }) => ({ x: clientX, y: clientY }))

/** What fingers do beside the clips: two of them zoom, and one that taps asks for a new item. */
export function useTimelineGestures(input: TimelineGesturesInput) {
  const { lanesRef, zoom, onZoomChange, onTap } = input
  const touch = useRef<SurfaceTouch>(NO_SURFACE_TOUCH)
  const scroll = useRef({ x: 0, y: 0, rolledAt: Number.NEGATIVE_INFINITY })

  const lanesCorner = (): Point | null => {
    const box = lanesRef.current?.getBoundingClientRect()
    return box ? { x: box.left, y: box.top } : null
  }
  const tap = (point: Point) => {
    // Below the range's end there is only room for its last items.
    if (point.y < (lanesRef.current?.clientHeight ?? 0)) onTap(point)
  }
  const startsOnItem = ({ target }: TouchEvent | MouseEvent) =>
    target instanceof Element && target.closest(".timeline-clip, .tap-preview") !== null

  return {
    onScroll({ currentTarget: { scrollLeft: x, scrollTop: y }, timeStamp }: UIEvent) {
      // The time that passes moves it too, a pixel at a time.
      const hasRolled = distance({ x, y }, scroll.current) > 1
      scroll.current = { x, y, rolledAt: hasRolled ? timeStamp : scroll.current.rolledAt }
    },
    onTouchStart(event: TouchEvent) {
      const corner = lanesCorner()
      const fingers = fingersOf(event)
      if (!corner || (fingers.length === 1 && startsOnItem(event))) return
      const isRolling = event.timeStamp - scroll.current.rolledAt < ROLLING_MS
      touch.current = surfaceDown(fingers, corner, isRolling)
    },
    onTouchMove(event: TouchEvent) {
      const fingers = fingersOf(event)
      touch.current = surfaceMove(touch.current, fingers)
      const wanted = pinchedZoom(touch.current, fingers, zoom)
      if (!wanted) return
      // The next step counts from here, so one long pinch takes several.
      touch.current = { kind: "pinching", distance: null }
      onZoomChange(wanted)
    },
    onTouchEnd(event: TouchEvent) {
      const corner = lanesCorner()
      const { kind } = touch.current
      const point = corner && tappedPoint(touch.current, corner)
      touch.current =
        kind === "pinching" && event.touches.length > 0
          ? { kind: "pinching", distance: null }
          : NO_SURFACE_TOUCH
      // The click that would follow presses what a tap has just brought under the finger, and looks
      // like a mouse's where the finger only stopped the timeline.
      if (event.cancelable && (kind === "tapping" || kind === "stopping")) event.preventDefault()
      if (point) tap(point)
    },
    onTouchCancel() {
      touch.current = NO_SURFACE_TOUCH
    },
    // Only a mouse comes here: no click follows a finger's tap.
    onMouseDown(event: MouseEvent) {
      const corner = lanesCorner()
      touch.current =
        corner && !startsOnItem(event)
          ? surfaceDown([{ x: event.clientX, y: event.clientY }], corner)
          : NO_SURFACE_TOUCH
    },
    onClick(event: MouseEvent) {
      const corner = lanesCorner()
      const click = surfaceMove(touch.current, [{ x: event.clientX, y: event.clientY }])
      touch.current = NO_SURFACE_TOUCH
      const point = corner && tappedPoint(click, corner)
      if (point && point.x >= 0 && !startsOnItem(event)) tap(point)
    },
  }
}
