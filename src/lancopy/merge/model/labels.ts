import type { AreasRows } from "@/places/database"

type Label = AreasRows["room_object_labels"][number]

const key = (...parts: unknown[]) => JSON.stringify(parts)

/** Whether a desktop label can't stand beside the copy's: its object, name or number is taken. */
function labelClashTest(copied: readonly Label[]): (label: Label) => boolean {
  const taken = new Set(copied.flatMap(keysOf))
  return (label) => keysOf(label).some((name) => taken.has(name))
}

const keysOf = ({ room_id, object_id, label, prefix, seq }: Label) => [
  key(room_id, "object", object_id),
  key(room_id, "label", label),
  key(room_id, "number", prefix, seq),
]

function inCopiedRooms(copy: AreasRows, labels: readonly Label[]): Label[] {
  const rooms = new Set(copy.rooms.map(({ id }) => id))
  return labels.filter((label) => rooms.has(label.room_id))
}

/** They keep their numbers taken, so that no new object gets the name of an old one. */
export function keptDesktopLabels(copy: AreasRows, desktop: readonly Label[]): Label[] {
  const clashes = labelClashTest(copy.room_object_labels)
  return inCopiedRooms(copy, desktop)
    .filter((label) => !clashes(label))
    .map((label) => ({ ...label, active: 0 }))
}

export function lostDesktopLabels(copy: AreasRows, desktop: readonly Label[]): Label[] {
  const clashes = labelClashTest(copy.room_object_labels)
  const identity = (label: Label) =>
    key(label.room_id, label.object_id, label.prefix, label.seq, label.label)
  const copied = new Set(copy.room_object_labels.map(identity))
  return inCopiedRooms(copy, desktop).filter(
    (label) => clashes(label) && !copied.has(identity(label)),
  )
}
