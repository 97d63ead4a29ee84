import type { LocalRoom } from "@/areas/runtime"
import type { LocalDevice } from "@/devices/records"
import { RoomPlanPreview } from "./RoomPlanPreview"
import { SimpleRoomTile } from "./SimpleRoomTile"

export interface StagePlanViewProps {
  room: LocalRoom
  devices: readonly LocalDevice[]
  motion: boolean
}

/** An area without a saved 3D room: its plan, or its icon where it has no plan. */
export function StagePlanView({ room, devices, motion }: StagePlanViewProps) {
  const own = devices.filter((device) => device.room_id === room.room_id)
  const frame = "size-full rounded-2xl border"
  return (
    <div
      data-testid="stage-plan-view"
      className="size-full p-2"
      style={motion ? { animation: "ov2-plan-bob 6s ease-in-out infinite" } : undefined}
    >
      {room.mode === "simple" ? (
        <SimpleRoomTile icon={room.icon} devices={own} className={frame} />
      ) : (
        <RoomPlanPreview
          layout={room.layout}
          backgroundImage={room.background_image}
          devices={own}
          className={frame}
        />
      )}
    </div>
  )
}
