import { SavedRoom } from "@/areas/savedRoom"
import type { DeviceView } from "@/devices/live"
import { StagePlanView, type StagePlanViewProps } from "./StagePlanView"

export interface StageRoomProps extends StagePlanViewProps {
  viewsByUuid: ReadonlyMap<string, DeviceView>
  onInteract: () => void
}

/** An area as a small living picture: its saved 3D room, or its plan. */
export function StageRoom({ room, devices, motion, viewsByUuid, onInteract }: StageRoomProps) {
  return (
    <SavedRoom
      areaId={room.room_id}
      viewsByUuid={viewsByUuid}
      motion={motion}
      onInteract={onInteract}
      fallback={<StagePlanView room={room} devices={devices} motion={motion} />}
    />
  )
}
