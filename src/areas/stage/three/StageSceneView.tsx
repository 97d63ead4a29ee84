/*
 * Hosts the 3D stage in a div and ties its lifetime to React. The renderer is created once the div
 * exists, and storing it in state triggers the effect that builds the content; storing that in
 * turn triggers the effect that passes on the levels. Drags go straight to the renderer as yaw,
 * without a render for each movement.
 */
import { useEffect, useRef, useState } from "react"
import type { GLTF } from "three/addons/loaders/GLTFLoader.js"
import { useAppForeground } from "@/core/platform"
import { useInView } from "@/core/ui"
import type { RoomSceneMeta } from "../model/roomSceneMeta"
import { StageSceneContent } from "./StageSceneContent"
import type { StageLook } from "./stageLook"
import { createStageRenderer, type StageRenderer } from "./stageRenderer"
import { useMouseDragYaw, useTouchDragYaw } from "./useDragYaw"

interface StageSceneViewProps {
  gltf: GLTF
  meta: RoomSceneMeta
  look: StageLook
  /** From 0 to 1, by object id. */
  levels: ReadonlyMap<string, number>
  motion: boolean
  onInteract: () => void
  onRendererFail: (error: unknown) => void
}

const RADIANS_PER_PIXEL = 0.01

export function StageSceneView(props: StageSceneViewProps) {
  const { gltf, meta, look, levels, motion, onInteract, onRendererFail } = props
  const frame = useRef<HTMLDivElement>(null)
  const [renderer, setRenderer] = useState<StageRenderer | null>(null)
  const fail = useRef(onRendererFail)
  // Keeps the latest callback within reach of the mount effect, which runs without dependencies
  // and would otherwise hold the first one.
  fail.current = onRendererFail

  useEffect(() => {
    if (!frame.current) return
    let created: StageRenderer
    try {
      created = createStageRenderer(frame.current)
    } catch (error) {
      fail.current(error)
      return
    }
    setRenderer(created)
    return () => created.dispose()
  }, [])

  const [content, setContent] = useState<StageSceneContent | null>(null)
  // A new identity of `gltf`, `meta` or `look` tears the room down and builds it again, so callers
  // should pass stable objects.
  useEffect(() => {
    if (!renderer) return
    const built = new StageSceneContent(gltf, meta, look)
    renderer.show(built)
    setContent(built)
    return () => built.dispose()
  }, [renderer, gltf, meta, look])

  // Depends on `content` as well, so a rebuilt room gets the current levels at once.
  useEffect(() => {
    content?.setLevels(levels)
    renderer?.requestFrame()
  }, [renderer, content, levels])

  function turn(pixels: number) {
    // A drag of 100 pixels turns the room by 1 radian, about 57 degrees.
    renderer?.turnBy(pixels * RADIANS_PER_PIXEL)
    onInteract()
  }
  const isTouching = useTouchDragYaw(frame, turn)
  const isDragging = useMouseDragYaw(frame, turn)
  const inView = useInView(frame, true)
  const foreground = useAppForeground()
  // The automatic spin rests while a finger or mouse holds the room, and while nobody can see it.
  const spinning = motion && inView && foreground && !isTouching && !isDragging
  useEffect(() => renderer?.setSpinning(spinning), [renderer, spinning])

  return (
    <div
      ref={frame}
      data-testid="stage-model-view"
      className="size-full cursor-grab overflow-hidden rounded-2xl border bg-card active:cursor-grabbing"
    />
  )
}
