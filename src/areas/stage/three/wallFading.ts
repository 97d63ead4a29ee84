/*
 * Fades walls, and the objects hung on them, according to where the camera stands. Attaching gives
 * every affected mesh and line its own material copies and remembers their opacity; `update` then
 * scales that opacity by each wall's visibility. `detach` shows everything again and puts the
 * original materials back.
 */
import { LineSegments, type Material, Mesh, type Object3D, type Vector3 } from "three"
import type { RoomSceneMeta, RoomSceneWall } from "../model/roomSceneMeta"
import { wallVisibility } from "../model/wallVisibility"
import { materialsOf } from "./disposeModel"

interface FadingWall {
  segment: RoomSceneWall["segment"]
  roots: Object3D[]
  materials: { copy: Material; opacity: number; transparent: boolean }[]
  visibility: number
}

const STEP = 0.005
const INVISIBLE = 0.02

/** Lets the walls in front of the room fade, together with what hangs on them. */
export function attachWallFading(
  { walls, objects }: RoomSceneMeta,
  find: (path: string) => Object3D | undefined,
) {
  const undo: (() => void)[] = []
  const fading = walls.flatMap(({ node, segment }): FadingWall[] => {
    const wall = find(node)
    if (!wall) return []
    // An object whose node isn't found yields an empty list and drops out.
    const hanging = objects.flatMap((object) => (object.wall === node && find(object.node)) || [])
    const roots = [wall, ...hanging]
    const materials = roots.flatMap((root) => copyMaterials(root, undo))
    return [{ segment, roots, materials, visibility: 1 }]
  })
  return {
    update(camera: Vector3, centre: Vector3) {
      for (const wall of fading) {
        const visibility = wallVisibility(wall.segment, camera, centre)
        // Compares with the value last applied, so slow changes add up until they count: from 1, a
        // visibility of 0.997 is skipped and 0.994 is applied.
        if (Math.abs(visibility - wall.visibility) >= STEP) show(wall, visibility)
      }
    },
    detach() {
      for (const wall of fading) show(wall, 1)
      // An object nested under its own wall is copied twice, so the copies must come off in
      // reverse to reach the original.
      for (const restore of undo.reverse()) restore()
    },
  }
}

function copyMaterials(root: Object3D, undo: (() => void)[]): FadingWall["materials"] {
  const copies: FadingWall["materials"] = []
  root.traverse((object) => {
    // Line segments are included so that the outlines of the hologram look fade along with their
    // surfaces.
    if (!(object instanceof Mesh || object instanceof LineSegments)) return
    const original = object.material
    // Materials may be shared across the room, as the hologram glass is; fading them directly
    // would fade other walls too.
    const own = materialsOf(object).map((material) => material.clone())
    object.material = Array.isArray(original) ? own : own[0]!
    for (const copy of own) {
      copies.push({ copy, opacity: copy.opacity, transparent: copy.transparent })
    }
    undo.push(() => {
      object.material = original
      for (const copy of own) copy.dispose()
    })
  })
  return copies
}

function show(wall: FadingWall, visibility: number) {
  wall.visibility = visibility
  for (const { copy, opacity, transparent } of wall.materials) {
    copy.opacity = opacity * visibility
    // Materials that were transparent from the start stay so; the others blend only while their
    // wall is faded.
    const blends = transparent || visibility < 1
    if (copy.transparent !== blends) {
      copy.transparent = blends
      copy.needsUpdate = true
    }
  }
  // Below 0.02 the roots are hidden outright, which also takes their children out of drawing.
  for (const root of wall.roots) root.visible = visibility >= INVISIBLE
}
