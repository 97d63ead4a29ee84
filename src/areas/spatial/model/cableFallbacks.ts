/*
 * Gives a cable end a new fallback position when its object has changed place between two states
 * of the room. Ends whose object stayed put or wasn't there before keep theirs.
 */
import type { Point3, RoomCable, RoomObject } from "@/places/layout"

const isSame = (a: Point3, b: Point3) => a.x === b.x && a.y === b.y && a.z === b.z

/** Moves the ends that a cable falls back to once its object is gone. */
export function updateCableFallbacks(
  before: readonly RoomObject[],
  after: readonly RoomObject[],
  cables: readonly RoomCable[],
  lastPositions: ReadonlyMap<string, Point3>,
): RoomCable[] {
  const old = new Map(before.map(({ id, position }) => [id, position]))
  // The last positions come second and so win over the list; they also cover objects that were
  // deleted and are no longer in it.
  const latest = new Map([
    ...after.map(({ id, position }) => [id, position] as const),
    ...lastPositions,
  ])
  const movedTo = (objectId: string) => {
    const [from, to] = [old.get(objectId), latest.get(objectId)]
    // A shelf that went from x 0 to x 0.5 and was then deleted gives x 0.5.
    return from && to && !isSame(from, to) ? to : undefined
  }
  return cables.map((cable) => ({
    ...cable,
    fromFallback: movedTo(cable.fromId) ?? cable.fromFallback,
    toFallback: movedTo(cable.toId) ?? cable.toFallback,
  }))
}
