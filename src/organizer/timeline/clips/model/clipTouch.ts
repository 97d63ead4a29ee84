import { MAX_DURATION_MIN } from "@/organizer/data/records"
import {
  PX_PER_MIN_BY_ZOOM,
  snap,
  snapMinutesForZoom,
  type TimelineZoom,
} from "@/organizer/timeline/scale"
import { shownMinutes } from "./geometry"

export const HOLD_MS = 200
const HOLD_TOLERANCE_PX = 8
const RESIZE_ZONE_PX = 14
/** A click moves the mouse this far; stretching an item by it would change what was only looked at. */
const CLICK_TOLERANCE_PX = 3

/** A finger on a clip. Positions are in the lanes, so scrolling meanwhile counts as moving. */
export type ClipTouch =
  | { kind: "idle" }
  | { kind: "pressed"; from: number; byMouse: boolean }
  | { kind: "dragging" | "resizing"; from: number; deltaPx: number }

export type ClipInput =
  | { type: "down"; y: number; aboveBottom: number; byMouse?: boolean }
  | { type: "held" }
  | { type: "move"; y: number }
  | { type: "end" }

export const NO_TOUCH: ClipTouch = { kind: "idle" }

export function nextClipTouch(touch: ClipTouch, input: ClipInput): ClipTouch {
  switch (input.type) {
    case "down":
      return input.aboveBottom <= RESIZE_ZONE_PX
        ? { kind: "resizing", from: input.y, deltaPx: 0 }
        : { kind: "pressed", from: input.y, byMouse: input.byMouse === true }
    case "held":
      // A mouse takes a clip along as soon as it moves, and a slow click is still a click.
      return touch.kind === "pressed" && !touch.byMouse
        ? { kind: "dragging", from: touch.from, deltaPx: 0 }
        : touch
    case "move": {
      if (touch.kind === "idle") return touch
      const deltaPx = input.y - touch.from
      const isClick = touch.kind === "resizing" && !isMoved(touch)
      if (isClick && Math.abs(deltaPx) <= CLICK_TOLERANCE_PX) return touch
      if (touch.kind !== "pressed") return { ...touch, deltaPx }
      if (Math.abs(deltaPx) <= HOLD_TOLERANCE_PX) return touch
      return touch.byMouse ? { kind: "dragging", from: touch.from, deltaPx } : NO_TOUCH
    }
    case "end":
      return NO_TOUCH
  }
}

/** Whoever only touched the lower edge wanted to open the item; picking it up is no tap any more. */
export const isMoved = (touch: ClipTouch) =>
  touch.kind === "dragging" || (touch.kind === "resizing" && touch.deltaPx !== 0)

/** Snaps on the clock and not from the old start: a clip dropped at 10:20 starts at 10:20. */
export function snapDraggedStart(originalStart: Date, deltaPx: number, zoom: TimelineZoom): Date {
  const minutes = originalStart.getTime() / 60_000 + deltaPx / PX_PER_MIN_BY_ZOOM[zoom]
  return new Date(snap(minutes, snapMinutesForZoom(zoom)) * 60_000)
}

export function resizedDuration(durationMin: number, deltaPx: number, zoom: TimelineZoom): number {
  const wanted = shownMinutes(durationMin, zoom) + deltaPx / PX_PER_MIN_BY_ZOOM[zoom]
  const step = snapMinutesForZoom(zoom)
  return Math.min(MAX_DURATION_MIN, Math.max(step, snap(wanted, step)))
}
