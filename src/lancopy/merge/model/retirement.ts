import type { AreasRows } from "@/places/database"
import { layoutObjectIds } from "@/places/layout"

export interface RetiredScene {
  room_object_labels: AreasRows["room_object_labels"]
  room_connections: AreasRows["room_connections"]
  /** How many were retired here; those already inactive don't count. */
  retired: { labels: number; connections: number }
}

/** Labels and connections whose object is no longer in its room stay, but out of use. */
export function retireOrphanedSceneItems(copy: AreasRows): RetiredScene {
  const objects = new Map(copy.rooms.map((room) => [room.id, readObjectIds(room.layout_json)]))
  const isPresent = (roomId: string, objectId: string) => objects.get(roomId)?.has(objectId) ?? true
  const retired = { labels: 0, connections: 0 }
  return {
    retired,
    room_object_labels: copy.room_object_labels.map((label) => {
      if (label.active === 0 || isPresent(label.room_id, label.object_id)) return label
      retired.labels += 1
      return { ...label, active: 0 }
    }),
    room_connections: copy.room_connections.map((connection) => {
      const { room_id, from_object_id, to_object_id, active } = connection
      if (active === 0) return connection
      if (isPresent(room_id, from_object_id) && isPresent(room_id, to_object_id)) return connection
      retired.connections += 1
      return { ...connection, active: 0 }
    }),
  }
}

/** Null where the layout can't be read: then every object counts as present. */
function readObjectIds(layout: string): Set<string> | null {
  try {
    return layoutObjectIds(JSON.parse(layout))
  } catch {
    return null
  }
}
