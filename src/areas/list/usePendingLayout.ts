import { useCallback, useEffect, useState } from "react"
import { toast } from "sonner"
import { useTranslation } from "@/i18n"
import type { RoomScene } from "@/places/database"
import type { RoomLayout } from "@/places/layout"
import { announceAreasChange } from "@/places/runtime"
import { nextPendingLayout, type PendingRoomLayout } from "./model/pendingLayout"
import { useLocalRoomLayoutAutosave } from "./useLocalRoomLayoutAutosave"

/** Keeps the layout that an editor handed back until it is saved, and tells how that went. */
export function usePendingLayout(refresh: () => Promise<void>) {
  const { t } = useTranslation()
  const [pending, setPending] = useState<PendingRoomLayout | null>(null)
  const { isSaving, error, guardados, saneados, saveWaiting } = useLocalRoomLayoutAutosave(
    pending?.roomId ?? null,
    pending?.layout ?? null,
    undefined,
    pending?.scene ?? null,
  )

  useEffect(() => {
    if (guardados === 0) return
    announceAreasChange()
    void refresh()
  }, [guardados, refresh])
  useEffect(() => {
    if (error) toast.error(t("rooms.layout_save_failed"))
  }, [error, t])
  useEffect(() => {
    if (saneados > 0) toast.warning(t("areas.godot_partial_save"))
  }, [saneados, t])

  const updateLayout = useCallback(
    (roomId: string, layout: RoomLayout, scene?: RoomScene) =>
      setPending((previous) =>
        scene ? { roomId, layout, scene } : nextPendingLayout(previous, roomId, layout),
      ),
    [],
  )
  return { pending, updateLayout, saveWaiting, isSaving }
}
