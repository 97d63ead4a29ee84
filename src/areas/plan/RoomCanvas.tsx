import { ArrowLeft } from "lucide-react"
import type { ReactNode } from "react"
import type { RoomLayout } from "@/areas/layout"
import type { LocalRoom } from "@/areas/runtime"
import { RoomPlanPreview } from "@/areas/stage"
import { Button } from "@/core/ui"
import type { LocalDevice } from "@/devices/records"
import { useTranslation } from "@/i18n"

export interface RoomCanvasProps {
  room: LocalRoom
  /** All devices of the account; the plan shows those of the area. */
  devices: readonly LocalDevice[]
  onUpdateLayout: (roomId: string, layout: RoomLayout) => void
  onBack: () => void
  onSetBackgroundImage: (roomId: string, file: File) => Promise<unknown>
  isLayoutSaving?: boolean
  layoutJustSaved?: boolean
  emptyDevicesMessage?: string
  /** What the caller puts at the top of the devices drawer. */
  assignSlot?: ReactNode
}

/** Shows the plan; editing it is still to come. */
export function RoomCanvas({ room, devices, onBack }: RoomCanvasProps) {
  const { t } = useTranslation()
  return (
    <div data-testid="room-canvas-overlay" className="flex h-full flex-col gap-3 p-3">
      <Button variant="ghost" className="self-start" onClick={onBack}>
        <ArrowLeft aria-hidden />
        {t("rooms.canvas_back", "Back")}
      </Button>
      <RoomPlanPreview
        layout={room.layout}
        backgroundImage={room.background_image}
        devices={devices.filter((device) => device.room_id === room.room_id)}
        className="min-h-0 flex-1 rounded-2xl border"
      />
    </div>
  )
}
