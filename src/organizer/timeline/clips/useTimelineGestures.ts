import { type MouseEvent, type RefObject, type TouchEvent, useRef } from "react"
import type { TimelineZoom } from "@/organizer/timeline/scale"
import {
  NO_SURFACE_TOUCH,
  type Point,
  pinchedZoom,
  type SurfaceTouch,
  surfaceDown,
  surfaceMove,
  tappedPoint,
} from "./model/surfaceTouch"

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
    onTouchStart(event: TouchEvent) {
      const corner = lanesCorner()
      const fingers = fingersOf(event)
      if (!corner || (fingers.length === 1 && startsOnItem(event))) return
      touch.current = surfaceDown(fingers, corner)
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
      const point = corner && tappedPoint(touch.current, corner)
      touch.current =
        touch.current.kind === "pinching" && event.touches.length > 0
          ? { kind: "pinching", distance: null }
          : NO_SURFACE_TOUCH
      if (!point) return
      // The click that follows a tap would press what has just appeared under the finger.
      event.preventDefault()
      tap(point)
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
