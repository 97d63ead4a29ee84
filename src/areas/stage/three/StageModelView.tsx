import { type ReactNode, useRef, useState } from "react"
import { logger } from "@/core/log"
import { ErrorBoundary } from "@/core/ui"
import type { DeviceView } from "@/live/views"
import { bindingLevel } from "../model/bindingLevel"
import type { RoomSceneMeta } from "../model/roomSceneMeta"
import { StageSceneView } from "./StageSceneView"
import { useGltfModel } from "./useGltfModel"
import { useStageLook } from "./useStageLook"

interface StageModelViewProps {
  glbUrl: string
  meta: RoomSceneMeta
  /** Shown where the model cannot be. */
  fallback: ReactNode
  viewsByUuid: ReadonlyMap<string, DeviceView>
  motion: boolean
  onInteract: () => void
}

export function StageModelView(props: StageModelViewProps) {
  const { glbUrl, meta, fallback, viewsByUuid, motion, onInteract } = props
  const model = useGltfModel(glbUrl)
  const look = useStageLook()
  const [hasFailed, setHasFailed] = useState(false)
  const levels = useLevels(meta, viewsByUuid)
  if (hasFailed || model.status === "failed") return fallback
  if (model.status === "loading") return null
  return (
    <ErrorBoundary fallback={fallback}>
      <StageSceneView
        gltf={model.gltf}
        meta={meta}
        look={look}
        levels={levels}
        motion={motion}
        onInteract={onInteract}
        onRendererFail={(error) => {
          logger.scoped("overview-v2").warn("WebGL no arrancó; plano 2D", error)
          setHasFailed(true)
        }}
      />
    </ErrorBoundary>
  )
}

/** The same map until a lamp changes: each new one has the room drawn again. */
function useLevels(
  { objects }: RoomSceneMeta,
  viewsByUuid: ReadonlyMap<string, DeviceView>,
): ReadonlyMap<string, number> {
  const previous = useRef<ReadonlyMap<string, number>>(new Map())
  const levels = objects.map(
    ({ objectId, binding }) => [objectId, bindingLevel(binding, viewsByUuid)] as const,
  )
  const isSame =
    levels.length === previous.current.size &&
    levels.every(([objectId, level]) => previous.current.get(objectId) === level)
  if (!isSame) previous.current = new Map(levels)
  return previous.current
}
