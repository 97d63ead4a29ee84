import { Pencil } from "lucide-react"
import type { LocalRoom } from "@/areas/runtime"
import { RoomPlanPreview } from "@/areas/stage"
import { Button } from "@/core/ui"
import type { LocalDevice } from "@/devices/records"
import { useTranslation } from "@/i18n"

interface PlanTileProps {
  room: LocalRoom
  /** The devices of the area. */
  devices: readonly LocalDevice[]
  onEditPlan: () => void
}

export function PlanTile({ room, devices, onEditPlan }: PlanTileProps) {
  const { t } = useTranslation()
  return (
    <section data-testid="area-board-plan" className="overflow-hidden rounded-2xl border bg-card">
      <RoomPlanPreview
        layout={room.layout}
        backgroundImage={room.background_image}
        devices={devices}
        className="aspect-[16/10] max-h-[26rem] w-full"
      />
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
