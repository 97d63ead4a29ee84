import type { TimeWindow } from "@/history/lines"
import { CHART_MARGINS } from "@/history/plot"
import { panWindow, zoomWindow } from "./zoom"

const DOUBLE_TAP_MS = 280
const LEAST_FINGER_DISTANCE = 20

/** What the chart shows while it is touched, and how far that may change. */
export interface Surface {
  width: number
  window: TimeWindow
  bounds: TimeWindow
  minSpan: number
  isZoomed: boolean
}

export interface PointerInput {
  type: "down" | "move" | "up"
  id: number
  /** From the chart's left edge. */
  x: number
  at: number
  isMouse: boolean
}

interface Finger {
  id: number
  x: number
}

/** How the view changes while the fingers move; each step starts from the view at the beginning. */
type Grip =
  | { kind: "pinch"; distance: number; anchor: number; from: TimeWindow }
  | { kind: "drag"; x: number; from: TimeWindow }

export interface Gesture {
  fingers: readonly Finger[]
  grip: Grip | null
  lastTapAt: number | null
}

export const NO_GESTURE: Gesture = { fingers: [], grip: null, lastTapAt: null }

export type ChartChange =
  { kind: "cursor"; at: number | null } | { kind: "view"; view: TimeWindow | null }

interface Step {
  gesture: Gesture
  change?: ChartChange
}

function plotShare(x: number, width: number): number {
  const { left, right } = CHART_MARGINS
  return Math.min(1, Math.max(0, (x - left) / Math.max(1, width - left - right)))
}

function timeAt(x: number, { width, window }: Surface): number {
  return window.start + plotShare(x, width) * (window.end - window.start)
}

export function nextGesture(gesture: Gesture, input: PointerInput, surface: Surface): Step {
  if (input.type === "down") return fingerDown(gesture, input, surface)
  if (input.type === "move") return fingerMoved(gesture, input, surface)
  const fingers = gesture.fingers.filter(({ id }) => id !== input.id)
  return { gesture: { ...gesture, fingers, grip: fingers.length < 2 ? null : gesture.grip } }
}

const cursorAt = (x: number, surface: Surface): ChartChange => ({
  kind: "cursor",
  at: timeAt(x, surface),
})

function fingerDown(gesture: Gesture, input: PointerInput, surface: Surface): Step {
  const { id, x, at } = input
  const fingers = [...gesture.fingers.filter((finger) => finger.id !== id), { id, x }]
  const [one, other] = fingers
  if (one && other) {
    if (fingers.length > 2) return { gesture: { ...gesture, fingers } }
    const grip: Grip = {
      kind: "pinch",
      distance: Math.abs(one.x - other.x) || 1,
      anchor: plotShare((one.x + other.x) / 2, surface.width),
      from: surface.window,
    }
    return { gesture: { fingers, grip, lastTapAt: null }, change: { kind: "cursor", at: null } }
  }
  if (gesture.lastTapAt !== null && at - gesture.lastTapAt < DOUBLE_TAP_MS) {
    return {
      gesture: { fingers, grip: null, lastTapAt: null },
      change: { kind: "view", view: null },
    }
  }
  // A mouse shows the values without being pressed, so pressing it can move the view.
  const grip: Grip | null =
    input.isMouse && surface.isZoomed ? { kind: "drag", x, from: surface.window } : null
  return { gesture: { fingers, grip, lastTapAt: at }, change: cursorAt(x, surface) }
}

function fingerMoved(gesture: Gesture, { id, x, isMouse }: PointerInput, surface: Surface): Step {
  if (!gesture.fingers.some((finger) => finger.id === id)) {
    return isMouse ? { gesture, change: cursorAt(x, surface) } : { gesture }
  }
  const fingers = gesture.fingers.map((finger) => (finger.id === id ? { id, x } : finger))
  const moved = { ...gesture, fingers }
  const { grip } = gesture
  if (!grip) return { gesture: moved, change: cursorAt(x, surface) }
  const view = grip.kind === "pinch" ? pinched(grip, fingers, surface) : dragged(grip, x, surface)
  return { gesture: moved, change: { kind: "view", view } }
}

function pinched(
  { distance, anchor, from }: Extract<Grip, { kind: "pinch" }>,
  [one, other]: readonly Finger[],
  { width, bounds, minSpan }: Surface,
): TimeWindow | null {
  if (!one || !other) return from
  const factor = distance / Math.max(LEAST_FINGER_DISTANCE, Math.abs(one.x - other.x))
  const view = zoomWindow(from, { bounds, anchor, factor, minSpan })
  if (!view) return null
  // What lies under the fingers follows them.
  const moved = anchor - plotShare((one.x + other.x) / 2, width)
  return panWindow(view, bounds, moved * (view.end - view.start))
}

function dragged(
  { x: fromX, from }: Extract<Grip, { kind: "drag" }>,
  x: number,
  { width, bounds }: Surface,
): TimeWindow {
  const { left, right } = CHART_MARGINS
  return panWindow(from, bounds, ((fromX - x) / (width - left - right)) * (from.end - from.start))
}

export interface WheelInput {
  x: number
  deltaX: number
  deltaY: number
  /** How a touchpad reports a pinch. */
  isPinch: boolean
}

/** Undefined: there is nothing to zoom or to move, and the page may scroll. */
export function wheelView(
  { x, deltaX, deltaY, isPinch }: WheelInput,
  { width, window, bounds, minSpan, isZoomed }: Surface,
): TimeWindow | null | undefined {
  const span = window.end - window.start
  if (Math.abs(deltaX) > Math.abs(deltaY)) {
    return isZoomed ? panWindow(window, bounds, (deltaX / width) * span) : undefined
  }
  const isStuck = deltaY > 0 ? !isZoomed : span <= minSpan
  if (deltaY === 0 || isStuck) return undefined
  const factor = Math.exp(deltaY * (isPinch ? 0.01 : 0.002))
  return zoomWindow(window, { bounds, anchor: plotShare(x, width), factor, minSpan })
}
