import type { ReactNode } from "react"
import { lazyPart } from "@/core/lazy"
import type { DeviceView } from "@/live/views"
import { PlanViewsContext } from "./planViews"
import { StagePlanView, type StagePlanViewProps } from "./StagePlanView"
import { useSavedRoomScene } from "./savedRoomScene"

/** The 3D renderer is loaded with the first area that has a model; without it there is the plan. */
const StageModelView = lazyPart(
  () => import("./three/StageModelView").then((m) => m.StageModelView),
  {
    Waiting: () => null,
    Failed: ({ fallback }: { fallback: ReactNode }) => fallback,
  },
)

export interface StageRoomProps extends StagePlanViewProps {
  viewsByUuid: ReadonlyMap<string, DeviceView>
  onInteract: () => void
}

export function StageRoom({ room, devices, viewsByUuid, motion, onInteract }: StageRoomProps) {
  const saved = useSavedRoomScene(room.room_id)
  if (saved.status === "loading") return null
  const plan = (
    <PlanViewsContext value={viewsByUuid}>
      <StagePlanView room={room} devices={devices} motion={motion} />
    </PlanViewsContext>
  )
  if (saved.status === "none") return plan
  return (
    <StageModelView
      glbUrl={saved.glbUrl}
      meta={saved.meta}
      fallback={plan}
      viewsByUuid={viewsByUuid}
      motion={motion}
      onInteract={onInteract}
    />
  )
}
