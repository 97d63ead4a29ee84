import { addDays } from "date-fns"
import { MAX_DURATION_MIN } from "@/organizer/data/records"
import {
  DAY_MIN,
  PX_PER_MIN_BY_ZOOM,
  snap,
  snapMinutesForZoom,
  type TimelineZoom,
} from "@/organizer/timeline/scale"
import { shownMinutes } from "./geometry"
import { distance, type Point } from "./surfaceTouch"

export const HOLD_MS = 200
const HOLD_TOLERANCE_PX = 8
const RESIZE_ZONE_PX = 14
/** A click moves the mouse this far; stretching an item by it would change what was only looked at. */
const CLICK_TOLERANCE_PX = 3

/** A finger on a clip. Positions are from where the clip is stored, so scrolling meanwhile counts as moving. */
export type ClipTouch =
  | { kind: "idle" }
  | { kind: "pressed"; from: Point; byMouse: boolean; picksUp: HeldKind }
  | { kind: HeldKind; from: Point; deltaPx: number }

type HeldKind = "dragging" | "resizing"

export type ClipInput =
  | { type: "down"; at: Point; aboveBottom: number; byMouse?: boolean }
  | { type: "held" }
  | { type: "move"; at: Point }
  | { type: "end" }

export const NO_TOUCH: ClipTouch = { kind: "idle" }

export function nextClipTouch(touch: ClipTouch, input: ClipInput): ClipTouch {
  switch (input.type) {
    case "down": {
      const { at: from, byMouse = false } = input
      const picksUp = input.aboveBottom <= RESIZE_ZONE_PX ? "resizing" : "dragging"
      return byMouse && picksUp === "resizing"
        ? { kind: picksUp, from, deltaPx: 0 }
        : { kind: "pressed", from, byMouse, picksUp }
    }
    case "held":
      // A mouse takes a clip along as soon as it moves, and a slow click is still a click.
      return touch.kind === "pressed" && !touch.byMouse
        ? { kind: touch.picksUp, from: touch.from, deltaPx: 0 }
        : touch
    case "move": {
      if (touch.kind === "idle") return touch
      const deltaPx = input.at.y - touch.from.y
      if (touch.kind === "pressed") {
        if (distance(input.at, touch.from) <= HOLD_TOLERANCE_PX) return touch
        // A finger that moves on scrolls the timeline.
        return touch.byMouse ? { kind: "dragging", from: touch.from, deltaPx } : NO_TOUCH
      }
      const isClick = touch.kind === "resizing" && !isMoved(touch)
      if (isClick && Math.abs(deltaPx) <= CLICK_TOLERANCE_PX) return touch
      return { ...touch, deltaPx }
    }
    case "end":
      return NO_TOUCH
  }
}

/** Whoever only touched the lower edge wanted to open the item; picking it up is no tap any more. */
export const isMoved = (touch: ClipTouch) =>
  touch.kind === "dragging" || (touch.kind === "resizing" && touch.deltaPx !== 0)

/** Snaps on the local clock and not from the old start: a clip dropped at 10:20 starts at 10:20. */
export function snapDraggedStart(originalStart: Date, deltaPx: number, zoom: TimelineZoom): Date {
  const movedMin = deltaPx / PX_PER_MIN_BY_ZOOM[zoom]
  const step = snapMinutesForZoom(zoom)
  // Where the hour can't be seen, it stays what it was, also when the clocks change.
  if (step === DAY_MIN) return addDays(originalStart, snap(movedMin / DAY_MIN, 1))
  const offset = originalStart.getTimezoneOffset()
  const minutes = originalStart.getTime() / 60_000 - offset + movedMin
  return new Date((snap(minutes, step) + offset) * 60_000)
}

export function resizedDuration(durationMin: number, deltaPx: number, zoom: TimelineZoom): number {
  const wanted = shownMinutes(durationMin, zoom) + deltaPx / PX_PER_MIN_BY_ZOOM[zoom]
  const step = snapMinutesForZoom(zoom)
  return Math.min(MAX_DURATION_MIN, Math.max(step, snap(wanted, step)))
}
