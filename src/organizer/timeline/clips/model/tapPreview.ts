import { addHours, addMinutes, startOfDay } from "date-fns"
import { MAX_DURATION_MIN } from "@/organizer/data/records"
import {
  DAY_MIN,
  DEFAULT_CLIP_MINUTES_BY_ZOOM,
  PX_PER_MIN_BY_ZOOM,
  snap,
  snapMinutesForZoom,
  type TimelineZoom,
} from "@/organizer/timeline/scale"
import { CLIP_TOP_OFFSET_PX } from "./geometry"
import type { Point } from "./surfaceTouch"

/** The item that a tap would create. */
export interface TapPreview {
  laneIndex: number
  /** From the start of the visible range. */
  startMin: number
  durationMin: number
}

/** A day begins at its own midnight, also where the clocks have changed since the range began. */
export function previewStart({ startMin }: TapPreview, rangeStart: Date, zoom: TimelineZoom): Date {
  const start = addMinutes(rangeStart, startMin)
  return snapMinutesForZoom(zoom) === DAY_MIN ? startOfDay(addHours(start, 12)) : start
}

export type PreviewHandle = "top" | "body" | "bottom"

export function placeTapPreview(
  { x, y }: Point,
  lanes: { widthPx: number; count: number },
  zoom: TimelineZoom,
): TapPreview {
  const lane = Math.floor((x / (lanes.widthPx || 1)) * lanes.count)
  const step = snapMinutesForZoom(zoom)
  const startMin = snap((y - CLIP_TOP_OFFSET_PX) / PX_PER_MIN_BY_ZOOM[zoom], step)
  return {
    laneIndex: Math.min(Math.max(lane, 0), lanes.count - 1),
    startMin: Math.max(0, startMin),
    durationMin: Math.max(DEFAULT_CLIP_MINUTES_BY_ZOOM[zoom], step),
  }
}

/** `before` is the preview as it was when the finger came down on the handle. */
export function adjustTapPreview(
  before: TapPreview,
  handle: PreviewHandle,
  deltaPx: number,
  zoom: TimelineZoom,
): TapPreview {
  const step = snapMinutesForZoom(zoom)
  const moved = snap(deltaPx / PX_PER_MIN_BY_ZOOM[zoom], step)
  if (handle === "body") return { ...before, startMin: Math.max(0, before.startMin + moved) }
  const wanted = before.durationMin + (handle === "top" ? -moved : moved)
  const durationMin = Math.min(MAX_DURATION_MIN, Math.max(step, wanted))
  const startMin =
    handle === "top" ? before.startMin + before.durationMin - durationMin : before.startMin
  return { ...before, startMin, durationMin }
}
