import { MAX_DURATION_MIN } from "@/organizer/data/records"
import {
  DEFAULT_CLIP_MINUTES_BY_ZOOM,
  PX_PER_MIN_BY_ZOOM,
  type TimelineZoom,
} from "@/organizer/timeline/scale"

/** Clips stand a little below their start, so that its line stays to be seen. */
export const CLIP_TOP_OFFSET_PX = 4
export const MIN_CLIP_HEIGHT_PX = 36

export const shownMinutes = (durationMin: number, zoom: TimelineZoom) =>
  durationMin > 0 ? durationMin : DEFAULT_CLIP_MINUTES_BY_ZOOM[zoom]

export const clipHeight = (durationMin: number, zoom: TimelineZoom) =>
  Math.max(MIN_CLIP_HEIGHT_PX, shownMinutes(durationMin, zoom) * PX_PER_MIN_BY_ZOOM[zoom])

/** Under the finger, as long as an item may become. */
export function stretchedHeight(durationMin: number, deltaPx: number, zoom: TimelineZoom): number {
  const longest = clipHeight(MAX_DURATION_MIN, zoom)
  return Math.min(longest, Math.max(MIN_CLIP_HEIGHT_PX, clipHeight(durationMin, zoom) + deltaPx))
}

/** Where a lane lies, as a style. */
export const laneStyle = (laneIndex: number, laneCount: number) => ({
  left: `${((laneIndex * 100) / laneCount).toFixed(2)}%`,
  right: `${(((laneCount - laneIndex - 1) * 100) / laneCount).toFixed(2)}%`,
})
