/*
 * Makes leaves, finds places for them and draws them swaying. A leaf's shape is worked out once
 * and kept with its place, size and rotation; each frame only adds an offset and a turn taken from
 * noise, so the leaf itself never changes. Placing is separate and gives only positions and sizes,
 * not leaves.
 */
import { at, curve, ellipse, ink, type Pen, type Point } from "@/scenes/pen"
import { createSceneRandom, type SceneRandom } from "../model/random"
import { scenePalette } from "../palette"
import type { Noise2D, Noise3D } from "../scene"
import { LEAF_SHAPES, type LeafShape, type LeafType } from "./leafShapes"

export interface Leaf extends LeafShape {
  type: LeafType
  x: number
  y: number
  size: number
  rotation: number
}

export function makeLeaf(
  type: LeafType,
  x: number,
  y: number,
  size: number,
  rotation: number,
  noise2D: Noise2D,
): Leaf {
  return { type, x, y, size, rotation, ...LEAF_SHAPES[type](size, noise2D) }
}

export function drawLeaf(pen: Pen, leaf: Leaf, dx: number, dy: number, extraRotation = 0): void {
  // The leaf leans with the direction of its offset, whatever the length, by at most about 0.25
  // radians.
  const lean = 0.08 * Math.atan2(dy, dx)
  // A palm's contour is its spine, and the cannabis outline already comes back to its base, so
  // neither is closed.
  const isOpen = leaf.type === "palm" || leaf.type === "cannabis"
  at(pen, leaf.x + dx, leaf.y + dy, leaf.rotation + extraRotation + lean, () => {
    ink(pen, scenePalette.primaryStroke(0.42), leaf.type === "palm" ? 2.5 : 3)
    curve(pen, leaf.contour, { closed: !isOpen })
    ink(pen, scenePalette.primaryStroke(0.25), 1.5)
    for (const { cx, cy, rx, ry } of leaf.holes) ellipse(pen, cx, cy, rx, ry)
    for (const vein of leaf.veins) {
      // Only a midrib has more than two points and starts at x = 0. Side veins and stalks have
      // two; palm fronds have three but start on the curved spine.
      const isMidrib = vein.length > 2 && vein[0]?.[0] === 0
      ink(pen, scenePalette.primaryStroke(0.28), isMidrib ? 2 : 1.5)
      curve(pen, vein)
    }
  })
}

/**
 * Leaves close together sway nearly alike, since their places are scaled down so far. The 100
 * added for dy reads another part of the noise, so the two directions don't move in step.
 */
export const leafSway = (
  leaf: { x: number; y: number },
  t: number,
  k: 7 | 12,
  noise3D: Noise3D,
) => ({
  dx: k * noise3D(0.003 * leaf.x, 0.003 * leaf.y, 0.35 * t),
  dy: k * noise3D(0.003 * leaf.x + 100, 0.003 * leaf.y, 0.28 * t),
})

interface SwayOptions {
  sway: 7 | 12
  /** Whether the leaves also turn a little in the wind. */
  tilt?: boolean
}

export function drawSwayingLeaves(
  pen: Pen,
  leaves: Leaf[],
  t: number,
  noise3D: Noise3D,
  { sway, tilt = false }: SwayOptions,
): void {
  for (const leaf of leaves) {
    const { dx, dy } = leafSway(leaf, t, sway, noise3D)
    drawLeaf(pen, leaf, dx, dy, tilt ? 0.25 * noise3D(0.01 * leaf.x, 0, 0.15 * t) : 0)
  }
}

interface PlacedLeaf {
  /** The top left corner. */
  x: number
  y: number
  size: number
}

const CANDIDATES = 50
const CLEARANCE = 60

/** Corners first, then edges: the middle belongs to what is read. A crowded picture gets fewer. */
export function placeLeaves(
  width: number,
  height: number,
  count: number,
  sizes: number[],
  seed: number,
): PlacedLeaf[] {
  const random = createSceneRandom(seed)
  const placed: PlacedLeaf[] = []
  for (let index = 0; index < count; index++) {
    // Sizes are used in turn and repeat when there are more leaves than sizes, so the list mustn't
    // be empty.
    const size = sizes[index % sizes.length]!
    // The zone is chosen once for each leaf and all tries stay in it. After 50 without a free
    // place the leaf is left out.
    const zone = zoneOf(random())
    for (let tries = 0; tries < CANDIDATES; tries++) {
      const [x, y] = zone(width, height, size, random)
      const isFree = placed.every(
        (other) => Math.hypot(x + size / 2 - other.x, y + size / 2 - other.y) >= CLEARANCE,
      )
      if (!isFree) continue
      placed.push({ x, y, size })
      break
    }
  }
  return placed
}

type Zone = (width: number, height: number, size: number, random: SceneRandom) => Point

/**
 * About 60 in 100 go to a corner, 25 to a side edge and 15 to the bottom.
 */
const zoneOf = (r: number): Zone => (r < 0.6 ? inCorner : r < 0.85 ? atEdge : atBottom)

const inCorner: Zone = (width, height, size, random) => {
  const inset = size * (0.3 + 0.2 * random())
  // A generator seeded with 0 gives a number just below 0, which would round down to -1. Corners 0
  // and 1 are at the top, 2 and 3 at the bottom, even ones on the left.
  const corner = Math.max(0, Math.floor(4 * random()))
  return [corner % 2 === 0 ? -inset : width - size + inset, corner < 2 ? 80 : height - size + inset]
}

const atEdge: Zone = (width, height, size, random) => {
  const inset = 0.3 * size
  const x = random() < 0.5 ? -inset : width - size + inset
  return [x, 0.15 * height + 0.7 * height * random()]
}

const atBottom: Zone = (width, height, size, random) => [
  0.1 * width + 0.8 * width * random(),
  height - 0.7 * size,
]
