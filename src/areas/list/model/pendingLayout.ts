import { type RoomScene, reconcileSceneWithObjects } from "@/places/database"
import type { RoomLayout } from "@/places/layout"

/** What an editor has handed back and the database may not hold yet. */
export interface PendingRoomLayout {
  roomId: string
  layout: RoomLayout
  scene?: RoomScene
}

/** A scene stays with its area, and follows the objects of the new layout. */
export function nextPendingLayout(
  previous: PendingRoomLayout | null,
  roomId: string,
  layout: RoomLayout,
): PendingRoomLayout {
  if (previous?.roomId !== roomId || !previous.scene) return { roomId, layout }
  const objectIds = new Set(layout.objects?.map((object) => object.id))
  return { roomId, layout, scene: reconcileSceneWithObjects(previous.scene, objectIds) }
}
