import { BoxGeometry, CylinderGeometry, IcosahedronGeometry } from "three"
import { type GlbNode, writeGlb } from "./glb.ts"

type Vector = readonly [x: number, y: number, z: number]

export interface PlacedObject {
  id: string
  assetId: string
  position: Vector
  rotationY?: number
  binding?: { deviceId: string; output: string }
}

interface Room {
  width: number
  height: number
  depth: number
}

const WHITE = [0.86, 0.88, 0.86] as const
const EARTH = [0.36, 0.25, 0.18] as const
const LEAF = [0.24, 0.56, 0.3] as const
const METAL = [0.35, 0.38, 0.4] as const
const LAMP = [0.95, 0.92, 0.85] as const

const box = (x: number, y: number, z: number, color: Vector) => ({
  geometry: new BoxGeometry(x, y, z),
  color,
})
const cylinder = (top: number, bottom: number, height: number, color: Vector) => ({
  geometry: new CylinderGeometry(top, bottom, height, 12),
  color,
})
const leaves = (radius: number) => ({ geometry: new IcosahedronGeometry(radius), color: LEAF })

const MODELS: Record<string, () => GlbNode[]> = {
  plant: () => [
    { name: "pot", position: [0, 0.15, 0], shape: cylinder(0.18, 0.13, 0.3, EARTH) },
    { name: "stem", position: [0, 0.5, 0], shape: cylinder(0.02, 0.02, 0.5, LEAF) },
    { name: "low", position: [0, 0.5, 0], shape: leaves(0.22) },
    { name: "high", position: [0.03, 0.8, 0.02], shape: leaves(0.15) },
  ],
  lamp: () => [
    { name: "frame", position: [0, 0.05, 0], shape: box(1.2, 0.05, 0.5, METAL) },
    { name: "panel", shape: box(1.1, 0.03, 0.42, LAMP) },
  ],
  fan: () => [{ name: "tube", shape: cylinder(0.16, 0.16, 0.4, METAL) }],
}

/** A room with its objects, as the 3D editor exports it: the model and most of its description. */
export function exportGrowRoom({ width, height, depth }: Room, objects: readonly PlacedObject[]) {
  const [x, z] = [width / 2, depth / 2]
  const corners = [
    [-x, -z],
    [x, -z],
    [x, z],
    [-x, z],
  ] as const
  const walls = corners.map((corner, index) => ({
    node: `wall:${index}`,
    segment: [corner, corners[(index + 1) % 4]!] as const,
  }))
  const glb = writeGlb([
    { name: "floor", position: [0, -0.025, 0], shape: box(width, 0.05, depth, WHITE) },
    ...walls.map(({ node, segment: [from, to] }) => ({
      name: node,
      position: [(from[0] + to[0]) / 2, height / 2, (from[1] + to[1]) / 2] as const,
      shape: box(
        Math.abs(to[0] - from[0]) || 0.04,
        height,
        Math.abs(to[1] - from[1]) || 0.04,
        WHITE,
      ),
    })),
    ...objects.map(({ id, assetId, position, rotationY }) => ({
      name: `object:${id}`,
      position,
      rotationY,
      children: (MODELS[assetId] ?? MODELS.fan!)(),
    })),
  ])
  const meta = {
    contract: 1,
    textures: false,
    bounds: { min: [-x, 0, -z], max: [x, height, z] },
    walls,
    objects: objects.map(({ id, assetId, binding }) => ({
      objectId: id,
      assetId,
      node: `object:${id}`,
      ...(binding && { binding }),
      ...(assetId === "lamp" && { emit: [`object:${id}/panel`] }),
    })),
  }
  return { glb, meta }
}
