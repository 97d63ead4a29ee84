import { memo } from "react"
import type { LocalDevice } from "@/live/records"
import type { LocalRoom } from "@/places/runtime"
import { RoomPlanPreview } from "./RoomPlanPreview"
import { SimpleRoomTile } from "./SimpleRoomTile"

export interface StagePlanViewProps {
  room: LocalRoom
  devices: readonly LocalDevice[]
  motion: boolean
}

/** An area without a saved 3D room: its plan, or its icon and devices where nothing is on the plan yet. */
export const StagePlanView = memo(function StagePlanView(props: StagePlanViewProps) {
  const { room, devices, motion } = props
  const own = devices.filter((device) => device.room_id === room.room_id)
  const { devices: positions, decorations } = room.layout
  const hasPlan =
    room.mode !== "simple" &&
    (room.background_image !== null ||
      decorations.length > 0 ||
      own.some(({ device_id }) => positions[device_id]))
  return (
    <div
      data-testid="stage-plan-view"
      className="size-full overflow-hidden rounded-2xl border bg-background"
    >
      {/* Higher than the frame by as much as it moves, so that no gap opens below it. */}
      <div
        className="h-[calc(100%+5px)]"
        style={motion ? { animation: "ov2-plan-bob 6s ease-in-out infinite" } : undefined}
      >
        {hasPlan ? (
          <RoomPlanPreview
            layout={room.layout}
            backgroundImage={room.background_image}
            devices={own}
            clearsLowerEdge
            className="size-full"
          />
        ) : (
          <SimpleRoomTile icon={room.icon} devices={own} className="size-full bg-accent/50" />
        )}
      </div>
    </div>
  )
})
