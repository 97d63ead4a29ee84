/*
 * Defines the colours and style of the stage and can redraw a model as tinted glass with its edges
 * outlined. One glass and one line material serve the whole model, while each mesh gets its own
 * edge geometry. The returned function has to run before the model is used in another look.
 */
import {
  DoubleSide,
  EdgesGeometry,
  LineBasicMaterial,
  LineSegments,
  Mesh,
  MeshBasicMaterial,
  type Object3D,
} from "three"
import { type HologramColor, type OverviewRoomStyle, rgbCss } from "@/areas/roomLook"

export interface StageLook extends Pick<HologramColor, "main" | "glow"> {
  style: OverviewRoomStyle
}

const HOLOGRAM_OPACITY = 0.14
const LINE_OPACITY = 0.85
/** Flatter edges than these, in degrees, are no edges to the eye. */
const EDGE_ANGLE = 25

export function meshesUnder(root: Object3D): Mesh[] {
  const meshes: Mesh[] = []
  root.traverse((object) => {
    if (object instanceof Mesh) meshes.push(object)
  })
  return meshes
}

/** Makes the model glass with drawn edges. Returns what undoes it. */
export function applyHologramLook(model: Object3D, { main }: StageLook): () => void {
  const color = rgbCss(main)
  const glass = new MeshBasicMaterial({
    color,
    transparent: true,
    opacity: HOLOGRAM_OPACITY,
    depthWrite: false,
    side: DoubleSide,
  })
  const ink = new LineBasicMaterial({ color, transparent: true, opacity: LINE_OPACITY })
  // `meshesUnder` finishes its list before the first outline is added, so the tree isn't changed
  // while it is being traversed.
  const changed = meshesUnder(model).map((mesh) => {
    const original = mesh.material
    const lines = new LineSegments(new EdgesGeometry(mesh.geometry, EDGE_ANGLE), ink)
    mesh.material = glass
    mesh.add(lines)
    return () => {
      mesh.material = original
      mesh.remove(lines)
      lines.geometry.dispose()
    }
  })
  // The edge geometries go with their meshes; the two shared materials are disposed last, when no
  // mesh wears them any more.
  return () => {
    for (const restore of changed) restore()
    glass.dispose()
    ink.dispose()
  }
}
