import type { TimelineItem } from "@/organizer/items/schedule"
import type { TimelineZoom } from "@/organizer/timeline/scale"
import { type ClipTouch, resizedDuration, snapDraggedStart } from "./clipTouch"

export type Place = Pick<TimelineItem, "start" | "durationMin">

/** Where the item would be if the finger were lifted now. */
export function placeOf(
  { start, durationMin }: Place,
  touch: ClipTouch,
  zoom: TimelineZoom,
): Place {
  if (!("deltaPx" in touch) || touch.deltaPx === 0) return { start, durationMin }
  return touch.kind === "dragging"
    ? { start: snapDraggedStart(start, touch.deltaPx, zoom), durationMin }
    : { start, durationMin: resizedDuration(durationMin, touch.deltaPx, zoom) }
}

export const isSamePlace = (a: Place, b: Place) =>
  a.start.getTime() === b.start.getTime() && a.durationMin === b.durationMin
