import { TIMELINE_ZOOMS, type TimelineZoom } from "@/organizer/timeline/scale"

const TAP_TOLERANCE_PX = 18
const SCROLL_TOLERANCE_PX = 3
const PINCH_FINER = 1.5
const PINCH_COARSER = 0.66

export interface Point {
  x: number
  y: number
}

/** Fingers on the empty timeline. */
export type SurfaceTouch =
  | { kind: "idle" }
  /** `lanes` is where the lanes' corner was: it moves when the timeline scrolls. */
  | { kind: "tapping"; from: Point; lanes: Point }
  /** The finger came down on a rolling timeline, and only stops it. */
  | { kind: "stopping" }
  | { kind: "pinching"; distance: number | null }

export const NO_SURFACE_TOUCH: SurfaceTouch = { kind: "idle" }

export const distance = (a: Point, b: Point) => Math.hypot(a.x - b.x, a.y - b.y)

export function surfaceDown(
  fingers: readonly Point[],
  lanes: Point,
  isRolling = false,
): SurfaceTouch {
  const [finger, second] = fingers
  if (second) return { kind: "pinching", distance: null }
  if (finger && isRolling) return { kind: "stopping" }
  return finger ? { kind: "tapping", from: finger, lanes } : NO_SURFACE_TOUCH
}

export function surfaceMove(touch: SurfaceTouch, fingers: readonly Point[]): SurfaceTouch {
  const [finger, second, third] = fingers
  if (!finger || third) return touch
  if (second) {
    const base = touch.kind === "pinching" ? touch.distance : null
    return { kind: "pinching", distance: base ?? distance(finger, second) }
  }
  const hasLeft = touch.kind === "tapping" && distance(finger, touch.from) >= TAP_TOLERANCE_PX
  return hasLeft ? NO_SURFACE_TOUCH : touch
}

/** The zoom that two fingers ask for, or null while they ask for none. */
export function pinchedZoom(
  touch: SurfaceTouch,
  fingers: readonly Point[],
  zoom: TimelineZoom,
): TimelineZoom | null {
  const [finger, second] = fingers
  if (touch.kind !== "pinching" || !touch.distance || !finger || !second) return null
  const ratio = distance(finger, second) / touch.distance
  const step = ratio > PINCH_FINER ? -1 : ratio < PINCH_COARSER ? 1 : 0
  return step === 0 ? null : (TIMELINE_ZOOMS[TIMELINE_ZOOMS.indexOf(zoom) + step] ?? null)
}

/** Where the lanes were tapped. A touch that scrolled them was none. */
export function tappedPoint(touch: SurfaceTouch, lanes: Point): Point | null {
  if (touch.kind !== "tapping" || distance(lanes, touch.lanes) > SCROLL_TOLERANCE_PX) return null
  return { x: touch.from.x - lanes.x, y: touch.from.y - lanes.y }
}
