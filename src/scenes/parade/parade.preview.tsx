/*
 * Draws sheets of figures on one canvas, for looking at shapes and poses. Sheet enters every
 * figure and pose combination into an engine once, then on each animation frame overwrites
 * position and animation phases from the clock and calls drawEntity itself. The engine is never
 * stepped here, so the figures stay in their cells and keep the state that their pose gave them.
 */
import { useEffect, useRef } from "react"
import { drawEntity, ParadeEngine } from "./engine"
import { PARADE_FIGURES } from "./figures"
import { RotatingAdProvider } from "./model/ads"
import type { ArmPose, ParadeEntity } from "./model/entity"
import { SPAWN_DEFAULTS } from "./model/spawner"
import { readSilhouetteColor } from "./silhouetteColor"

const CELL = { width: 220, height: 62 }
const ZOOM = 2

interface SheetProps {
  poses: { name: string; change?: (entity: ParadeEntity) => void }[]
  figureIds: string[]
}

/** Figures side by side, walking on the spot. */
function Sheet({ figureIds, poses }: SheetProps) {
  const ref = useRef<HTMLCanvasElement>(null)
  const shown = figureIds.flatMap((id) => poses.map((pose) => ({ id, pose })))
  // biome-ignore lint/correctness/useExhaustiveDependencies: a preview shows the same for good.
  useEffect(() => {
    const pen = ref.current?.getContext("2d")
    if (!pen) return
    const engine = new ParadeEngine({
      stageOf: () => ({ left: 0, right: 0 }),
      spawn: SPAWN_DEFAULTS,
      palette: { primary: readSilhouetteColor(), secondary: "#736d7e59", background: "#a8a3b0" },
      adProvider: new RotatingAdProvider(),
      // A constant source gives the same random choices each time, so sheets can be compared.
      random: () => 0.6,
    })
    const entities = shown.map(({ id, pose }) => {
      const entity = engine.enter(PARADE_FIGURES.get(id)!)
      // Runs after enter, so that the pose overrides what the entity starts with.
      pose.change?.(entity)
      return entity
    })
    let pending = requestAnimationFrame(function frame(now) {
      // Setting the width clears the canvas, even when the value is unchanged. It also resets the
      // drawing state, which is why the transform is set again for each figure.
      pen.canvas.width = 4 * CELL.width * ZOOM
      entities.forEach((entity, index) => {
        // Four cells to a row: index 5 lands in the second column at x 330, and its row starts at
        // 62.
        entity.x = ((index % 4) + 0.5) * CELL.width
        // Taken from the clock and not added up, so a dropped frame causes no drift.
        entity.phase = (now / 1000) * entity.motionRate
        entity.lookPhase = now / 1000
        entity.wheelRot = now / 500
        const top = Math.floor(index / 4) * CELL.height
        // The row's offset sits in the transform, so drawEntity gets the same height for each row.
        // Zoom applies to the offset too, as it is in canvas pixels.
        pen.setTransform(ZOOM, 0, 0, ZOOM, 0, top * ZOOM)
        pen.globalAlpha = 1
        drawEntity(pen, entity, CELL.height - 6)
      })
      // Keeps the newest handle, since cancelling an older one on unmount would let the loop go
      // on.
      pending = requestAnimationFrame(frame)
    })
    return () => cancelAnimationFrame(pending)
  }, [])
  const rows = Math.ceil(shown.length / 4)
  return (
    <canvas
      ref={ref}
      width={4 * CELL.width * ZOOM}
      height={rows * CELL.height * ZOOM}
      className="w-full rounded-md border bg-card"
    />
  )
}

const standing =
  (armOverride: ArmPose | null): ((entity: ParadeEntity) => void) =>
  (entity) => {
    entity.state = "looking"
    entity.armOverride = armOverride
    // Assigned directly because showEmote would keep an emote that is already there.
    entity.emote = { id: armOverride ? "heart" : "question", ttl: 9 }
  }

const POSES: ArmPose[] = ["shieldEyes", "wave", "scratchHead", "holdPhone", "armsUp"]

export const previews = {
  "Everybody who passes by": (
    <Sheet figureIds={[...PARADE_FIGURES.keys()]} poses={[{ name: "moving" }]} />
  ),
  "Standing, with each pose": (
    <Sheet
      figureIds={["woman"]}
      poses={[null, ...POSES].map((pose) => ({ name: pose ?? "none", change: standing(pose) }))}
    />
  ),
  "Standing animals and others": (
    <Sheet
      figureIds={["dog", "cat", "rabbit", "duck", "ufo", "ghost", "robot", "eyes-with-wings"]}
      poses={[{ name: "standing", change: standing(null) }]}
    />
  ),
}
