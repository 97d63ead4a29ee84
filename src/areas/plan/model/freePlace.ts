import { decorationBox, type Frame, type PlanSize } from "@/areas/stage"
import type { Point2, RoomLayout } from "@/places/layout"

/** Side of the space that a device takes; on a phone it is drawn a little smaller. */
export const DEVICE_SPACE = 80
/** Where a thing comes to lie when it is moved. */
const GRID = 8

export const deviceBox = ({ x, y }: Point2): Frame => ({
  x,
  y,
  width: DEVICE_SPACE,
  height: DEVICE_SPACE,
})

const overlap = (a: Frame, b: Frame) =>
  a.x < b.x + b.width && b.x < a.x + a.width && a.y < b.y + b.height && b.y < a.y + a.height

/** The wanted place or the nearest one where nothing lies; on a full plan the wanted one. */
export function freePlace(
  { devices, decorations }: RoomLayout,
  plan: PlanSize,
  wanted: Point2,
  boxAt: (place: Point2) => Frame,
): Point2 {
  const taken = [...Object.values(devices).map(deviceBox), ...decorations.map(decorationBox)]
  const isFree = (place: Point2) => !taken.some((other) => overlap(boxAt(place), other))
  if (isFree(wanted)) return wanted

  let nearest = wanted
  let least = Number.POSITIVE_INFINITY
  const { width, height } = boxAt(wanted)
  // A box may begin beside the point that names its place, as that of an enlarged plant does.
  const shift = { x: boxAt(wanted).x - wanted.x, y: boxAt(wanted).y - wanted.y }
  for (let top = 0; top + height <= plan.height; top += GRID) {
    for (let left = 0; left + width <= plan.width; left += GRID) {
      const place = { x: left - shift.x, y: top - shift.y }
      const distance = Math.hypot(place.x - wanted.x, place.y - wanted.y)
      if (distance >= least || !isFree(place)) continue
      nearest = place
      least = distance
    }
  }
  return nearest
}
