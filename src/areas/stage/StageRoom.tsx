import type { DeviceView } from "@/devices/live"
import { StagePlanView, type StagePlanViewProps } from "./StagePlanView"

export interface StageRoomProps extends StagePlanViewProps {
  viewsByUuid: ReadonlyMap<string, DeviceView>
  onInteract: () => void
}

export function StageRoom({ room, devices, motion }: StageRoomProps) {
  return <StagePlanView room={room} devices={devices} motion={motion} />
}
