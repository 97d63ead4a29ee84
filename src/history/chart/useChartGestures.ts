import { type PointerEvent, type RefObject, useEffect, useRef } from "react"
import type { TimeWindow } from "@/history/lines"
import {
  type ChartChange,
  NO_GESTURE,
  nextGesture,
  type PointerInput,
  type Surface,
  wheelView,
} from "./model/gesture"

const CURSOR_STAYS_MS = 3500
/** Pauses between the events of one turn of the wheel are shorter. */
const WHEEL_PAUSE_MS = 200

interface GestureHandlers {
  onCursor: (at: number | null) => void
  onView: (view: TimeWindow | null) => void
}

/** Turns fingers, mouse and wheel on the chart into a cursor and a view. */
export function useChartGestures(
  canvas: RefObject<HTMLCanvasElement | null>,
  surface: Surface,
  { onCursor, onView }: GestureHandlers,
) {
  const gesture = useRef(NO_GESTURE)
  const hideTimer = useRef(0)
  const apply = (change: ChartChange | undefined) => {
    if (change?.kind === "cursor") onCursor(change.at)
    if (change?.kind === "view") onView(change.view)
  }
  const step = (type: PointerInput["type"], event: PointerEvent<HTMLCanvasElement>) => {
    const { left } = event.currentTarget.getBoundingClientRect()
    const input: PointerInput = {
      type,
      id: event.pointerId,
      x: event.clientX - left,
      at: event.timeStamp,
      isMouse: event.pointerType === "mouse",
    }
    const next = nextGesture(gesture.current, input, surface)
    gesture.current = next.gesture
    apply(next.change)
  }

  const keepCursor = () => window.clearTimeout(hideTimer.current)
  useEffect(() => () => window.clearTimeout(hideTimer.current), [])

  const latest = useRef({ surface, onView })
  latest.current = { surface, onView }
  useEffect(() => {
    const chart = canvas.current
    if (!chart) return
    let passedAt = Number.NEGATIVE_INFINITY
    const turned = (event: WheelEvent) => {
      // A page that is being scrolled must not stop because the chart came under the pointer.
      const isScrolling = event.timeStamp - passedAt < WHEEL_PAUSE_MS
      const { left } = chart.getBoundingClientRect()
      const view =
        event.target !== chart || isScrolling
          ? undefined
          : wheelView(
              {
                x: event.clientX - left,
                deltaX: event.deltaX,
                deltaY: event.deltaY,
                isPinch: event.ctrlKey,
              },
              latest.current.surface,
            )
      if (view === undefined) {
        passedAt = event.timeStamp
        return
      }
      event.preventDefault()
      latest.current.onView(view)
    }
    window.addEventListener("wheel", turned, { passive: false })
    return () => window.removeEventListener("wheel", turned)
  }, [canvas])

  return {
    isHeld: () => gesture.current.grip !== null,
    handlers: {
      onPointerDown(event: PointerEvent<HTMLCanvasElement>) {
        event.currentTarget.setPointerCapture(event.pointerId)
        keepCursor()
        step("down", event)
      },
      onPointerMove: (event: PointerEvent<HTMLCanvasElement>) => step("move", event),
      onPointerUp: lift,
      onPointerCancel: lift,
      onPointerLeave(event: PointerEvent<HTMLCanvasElement>) {
        if (event.pointerType === "mouse" && gesture.current.fingers.length === 0) onCursor(null)
      },
    },
  }

  function lift(event: PointerEvent<HTMLCanvasElement>) {
    step("up", event)
    // A mouse that rests on the chart goes on showing its values.
    if (gesture.current.fingers.length > 0 || event.pointerType === "mouse") return
    hideTimer.current = window.setTimeout(() => onCursor(null), CURSOR_STAYS_MS)
  }
}
