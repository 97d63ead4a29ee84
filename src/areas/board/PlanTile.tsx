import { Pencil } from "lucide-react"
import { useMemo } from "react"
import { currentPlanSize, PlanViewsContext, RoomPlanPreview } from "@/areas/stage"
import { Button } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { LocalDevice } from "@/live/records"
import type { DeviceView } from "@/live/views"
import type { LocalRoom } from "@/places/runtime"

interface PlanTileProps {
  room: LocalRoom
  /** All devices of the account. */
  devices: readonly LocalDevice[]
  views: readonly DeviceView[]
  onEditPlan: () => void
}

export function PlanTile({ room, devices, views, onEditPlan }: PlanTileProps) {
  const { t } = useTranslation()
  const { width, height } = currentPlanSize()
  const own = useMemo(
    () => devices.filter((device) => device.room_id === room.room_id),
    [devices, room.room_id],
  )
  const viewsByUuid = useMemo(() => new Map(views.map((view) => [view.uuid, view])), [views])
  return (
    <section data-testid="area-board-plan" className="overflow-hidden rounded-2xl border bg-card">
      <PlanViewsContext value={viewsByUuid}>
        <div
          style={{ aspectRatio: width / height }}
          className="relative max-h-80 w-full md:max-h-[26rem]"
        >
          <RoomPlanPreview
            layout={room.layout}
            backgroundImage={room.background_image}
            devices={own}
            // Safari takes a height of 100 % from before the limit, and it covers the button below.
            className="absolute inset-0"
          />
        </div>
      </PlanViewsContext>
      <Button
        variant="ghost"
        data-testid="area-board-edit-plan"
        className="w-full rounded-none border-t border-t-border"
        onClick={onEditPlan}
      >
        <Pencil aria-hidden />
        {t("areas.board.edit_plan", "Editar plano")}
      </Button>
    </section>
  )
}
