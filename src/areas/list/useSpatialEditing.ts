import { useCallback, useEffect, useRef } from "react"
import { toast } from "sonner"
import { runSpatialSession } from "@/areas/spatial"
import { logger } from "@/core/log"
import { useTranslation } from "@/i18n"
import type { LocalDevice } from "@/live/records"
import { EMPTY_ROOM_SCENE, type RoomScene } from "@/places/database"
import { DEFAULT_ROOM_DIMENSIONS, type RoomLayout } from "@/places/layout"
import { getAreasRepositories, type LocalRoom } from "@/places/runtime"
import type { PendingRoomLayout } from "./model/pendingLayout"
import { isRoom3dEnabled } from "./room3d"

interface SpatialEditing {
  rooms: readonly LocalRoom[]
  devices: readonly LocalDevice[]
  pending: PendingRoomLayout | null
  onChange: (roomId: string, layout: RoomLayout, scene?: RoomScene) => void
}

/** Opens the 3D editor on an area and takes over what the grower changed there. */
export function useSpatialEditing(editing: SpatialEditing): (roomId: string) => Promise<void> {
  const { t } = useTranslation()
  const isRunning = useRef(false)
  const latest = useRef(editing)
  useEffect(() => {
    latest.current = editing
  })

  return useCallback(
    async (roomId) => {
      const { rooms, devices, pending, onChange } = latest.current
      const room = rooms.find(({ room_id }) => room_id === roomId)
      if (!isRoom3dEnabled || room?.mode !== "3d" || isRunning.current) return
      isRunning.current = true
      try {
        const unsaved = pending?.roomId === roomId ? pending : null
        const layout = unsaved?.layout ?? room.layout
        const result = await runSpatialSession({
          areaId: roomId,
          dimensions: layout.dimensions ?? DEFAULT_ROOM_DIMENSIONS,
          objects: layout.objects ?? [],
          cables: layout.cables ?? [],
          alsoInUse: [pending?.layout.objects],
          devices,
          scene: unsaved?.scene ?? (await loadStoredScene(roomId)),
          logTag: "[RoomsPage]",
        })
        if (result.status === "failed") throw result.error
        if (result.status === "unavailable") return
        if (result.lost) toast.warning(t("areas.godot_partial_save"))
        if (!result.changes) return
        const { objects, cables, scene } = result.changes
        onChange(roomId, { ...layout, objects, cables }, scene ?? undefined)
      } catch (error) {
        logger.warn("[RoomsPage] la sesión 3D falló", roomId, error)
        toast.error(t("areas.write_blocked"))
      } finally {
        isRunning.current = false
      }
    },
    [t],
  )
}

async function loadStoredScene(roomId: string): Promise<RoomScene> {
  const repositories = await getAreasRepositories()
  return (await repositories?.scene.loadRoomScene(roomId))?.scene ?? EMPTY_ROOM_SCENE
}
