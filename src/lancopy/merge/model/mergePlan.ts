import type { AreasRows } from "@/places/database"
import { keptDesktopLabels } from "./labels"

export type MergeMode = "add" | "replace"

/** What the desktop's own rows add to the copy. */
export interface MergePlan {
  /** Rows of rooms that only the desktop has; none of them when the copy replaces everything. */
  keep: Omit<AreasRows, "aliases" | "room_label_counters">
  /** Names of this computer in rooms that the copy brings, out of use. */
  retiredLabels: AreasRows["room_object_labels"]
  addedCounters: AreasRows["room_label_counters"]
  /** Numbers already given here are never given again. */
  raisedCounters: AreasRows["room_label_counters"]
  aliases: AreasRows["aliases"]
}

export function planMerge(copy: AreasRows, desktop: AreasRows, mode: MergeMode): MergePlan {
  const copied = new Set(copy.rooms.map(({ id }) => id))
  const counters =
    mode === "add"
      ? desktop.room_label_counters
      : desktop.room_label_counters.filter(({ room_id }) => copied.has(room_id))
  const copiedCounters = new Map(copy.room_label_counters.map((row) => [wordOf(row), row.max_seq]))
  return {
    keep: planKeptRows(copy, mode === "add" ? desktop : NOTHING),
    retiredLabels: keptDesktopLabels(copy, desktop.room_object_labels),
    addedCounters: counters.filter((row) => !copiedCounters.has(wordOf(row))),
    raisedCounters: counters.filter(
      (row) => row.max_seq > (copiedCounters.get(wordOf(row)) ?? row.max_seq),
    ),
    aliases: desktop.aliases,
  }
}

export const wordOf = ({ room_id, prefix }: { room_id: string; prefix: string }) =>
  JSON.stringify([room_id, prefix])

const NOTHING: MergePlan["keep"] = {
  rooms: [],
  room_devices: [],
  room_files: [],
  room_object_labels: [],
  room_connections: [],
  room_my_list: [],
}

function planKeptRows(copy: AreasRows, desktop: MergePlan["keep"]): MergePlan["keep"] {
  const copied = new Set(copy.rooms.map(({ id }) => id))
  // A device stands in one room, and the copy decides in which.
  const placed = new Set(copy.room_devices.map(({ device_id }) => device_id))
  const isKept = ({ room_id }: { room_id: string }) => !copied.has(room_id)
  return {
    rooms: desktop.rooms.filter(({ id }) => !copied.has(id)),
    room_devices: desktop.room_devices.filter((row) => isKept(row) && !placed.has(row.device_id)),
    room_files: desktop.room_files.filter(isKept),
    room_object_labels: desktop.room_object_labels.filter(isKept),
    room_connections: desktop.room_connections.filter(isKept),
    room_my_list: desktop.room_my_list.filter(isKept),
  }
}
