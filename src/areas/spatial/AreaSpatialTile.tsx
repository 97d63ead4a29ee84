/*
 * Shows a room's 3D stage in a tile of fixed height, with a button that leads to the editor. The
 * number of finished visits is the key of the stage, so coming back from the editor builds the
 * stage anew. Interaction with the stage itself does nothing here.
 */
import { Box } from "lucide-react"
import { useMemo, useState } from "react"
import { StageRoom } from "@/areas/stage"
import { Button } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { LocalDevice } from "@/live/records"
import { type DeviceView, useMotionAllowed } from "@/live/views"
import type { LocalRoom } from "@/places/runtime"

interface AreaSpatialTileProps {
  room: LocalRoom
  devices: readonly LocalDevice[]
  views: readonly DeviceView[]
  onOpenSpatial: (roomId: string) => Promise<void>
}

/**
 * Defined outside the component, so the stage gets the same function at each render.
 */
const nothing = () => undefined

/** The 3D area on its board, and the way into the editor. */
export function AreaSpatialTile({ room, devices, views, onOpenSpatial }: AreaSpatialTileProps) {
  const { t } = useTranslation()
  const motion = useMotionAllowed()
  // Should two views share a uuid, the later one wins. The map stays the same object until views
  // changes.
  const viewsByUuid = useMemo(() => new Map(views.map((view) => [view.uuid, view])), [views])
  const [visits, setVisits] = useState(0)
  const visitEditor = async () => {
    // The count goes up only after this promise resolves; if it rejects, the current stage stays.
    await onOpenSpatial(room.room_id)
    setVisits((count) => count + 1)
  }
  return (
    <div data-testid="area-board-spatial" className="relative h-[180px]">
      <StageRoom
        // Each visit may leave another model, which is read when the stage is made.
        key={visits}
        room={room}
        devices={devices}
        viewsByUuid={viewsByUuid}
        motion={motion}
        onInteract={nothing}
      />
      <Button
        size="sm"
        data-testid="area-board-open-spatial"
        className="absolute right-2 bottom-2"
        onClick={visitEditor}
      >
        <Box aria-hidden />
        {t("areas.board.open_spatial", "Abrir Rozerev 3I")}
      </Button>
    </div>
  )
}
