/*
 * Works out the outline, veins and holes of four kinds of leaf as plain points, with y growing
 * downwards. The table picks the function for a type, and each scales its shape by the size and
 * makes it uneven with noise. Nothing is drawn here, so a shape can be made once and drawn on
 * every frame.
 */
import type { Point } from "@/scenes/pen"
import type { Noise2D } from "../scene"

export type LeafType = "monstera" | "palm" | "simple" | "cannabis"

/** Outline and veins around the leaf's own centre. */
export interface LeafShape {
  contour: Point[]
  veins: Point[][]
  holes: { cx: number; cy: number; rx: number; ry: number }[]
}

/**
 * The record type demands an entry for each leaf type, so a new type without a shape doesn't
 * compile.
 */
export const LEAF_SHAPES: Record<LeafType, (size: number, noise2D: Noise2D) => LeafShape> = {
  monstera,
  palm,
  simple,
  cannabis,
}

const series = <Item>(count: number, make: (index: number) => Item) =>
  Array.from({ length: count }, (_, index) => make(index))

function monstera(size: number, noise2D: Noise2D): LeafShape {
  // The wave makes two and a half turns around the leaf, so the radius at a full turn isn't the
  // one at 0. Angles have to stay between 0 and a full turn to match the outline.
  const radiusAt = (angle: number) => 0.45 * size * (1 + 0.25 * Math.sin(2.5 * angle + 0.3))
  const contour = series(33, (index): Point => {
    const angle = (2 * Math.PI * index) / 32
    const radius = radiusAt(angle)
    return [
      radius * Math.cos(angle) * (1 + 0.08 * Math.sin(1.3 * angle + 1.2)) +
        0.8 * noise2D(index, size),
      0.9 * radius * Math.sin(angle) - 0.05 * size + 0.8 * noise2D(size, index),
    ]
  })
  // The leaf is cut in here and there: a vein ends before its edge.
  const inside = (x: number, y: number): Point => {
    // Undoes the outline's flattening and upward shift, so that the point can be compared with the
    // plain radius. The return puts both back.
    const [dx, dy] = [x, (y + 0.05 * size) / 0.9]
    // atan2 gives negative angles for the upper half. Without the fold, -90 and 270 degrees would
    // give different radii for the same direction.
    const angle = (Math.atan2(dy, dx) + 2 * Math.PI) % (2 * Math.PI)
    // Points beyond 0.85 of the radius are pulled in to it; those within keep their place, as the
    // share is capped at 1.
    const share = Math.min(1, (0.85 * radiusAt(angle)) / Math.hypot(dx, dy))
    return [dx * share, 0.9 * dy * share - 0.05 * size]
  }
  const midrib = series(4, (index) => inside(0, (0.45 - (0.8 * index) / 3) * size))
  const sideVeins = [-1, 1].flatMap((side) =>
    series(5, (k): Point[] => {
      const y = (0.3 - 0.14 * k) * size
      return [[0, y], inside(side * size * (0.18 + 0.04 * k), y - 0.06 * size)]
    }),
  )
  // Holes 0 and 1 lie below the centre, 2 and 3 above it, with the even ones on the right.
  const holes = series(4, (index) => ({
    cx: (index % 2 === 0 ? 1 : -1) * size * (0.12 + 0.04 * noise2D(index, 7)),
    cy: (index < 2 ? 0.1 : -0.08) * size,
    rx: 0.06 * size + 0.01 * size * noise2D(index, 11),
    ry: 0.04 * size + 0.01 * size * noise2D(index, 13),
  }))
  return { contour, veins: [midrib, ...sideVeins], holes }
}

function palm(size: number, noise2D: Noise2D): LeafShape {
  const spine = series(17, (index): Point => {
    const u = index / 16
    return [0.08 * size * Math.sin(0.6 * u + 0.2) + noise2D(index, size), (u - 0.5) * size]
  })
  // A frond to each side of the spine, the longest below its middle.
  const fronds = series(9, (index) => index + 1).flatMap((k) => {
    const [x, y] = spine[Math.round(1.6 * k)]!
    // The longest pair is at k = 4 with 0.28 of the size. The floor of 0.15 matters at k = 9,
    // where the slope alone would give 0.1.
    const length = 0.28 * size * Math.max(0.15, 1 - 1.8 * Math.abs(k / 10 - 0.4))
    const angle = 0.35 + 0.08 * noise2D(k, 3)
    return [-1, 1].map((side): Point[] => [
      [x, y],
      [x + side * 0.5 * length * Math.cos(angle), y - 0.45 * length * Math.sin(angle) - 2],
      [x + side * length * Math.cos(angle), y - 0.4 * length * Math.sin(angle)],
    ])
  })
  // The outline is just the spine, an open line, so it mustn't be closed when drawn.
  return { contour: spine, veins: fronds, holes: [] }
}

function simple(size: number, noise2D: Noise2D): LeafShape {
  const contour = series(29, (index): Point => {
    const angle = (2 * Math.PI * index) / 28
    // The radius swings between 0.55 and 1.25 times 0.35 of the size, which makes the leaf
    // lopsided.
    const radius = 0.35 * size * (0.9 + 0.35 * Math.sin(angle + 0.8))
    return [
      radius * Math.cos(angle) * (1 + 0.1 * Math.sin(1.5 * angle)) + 0.6 * noise2D(index, size),
      1.2 * radius * Math.sin(angle) + 0.6 * noise2D(size, index),
    ]
  })
  const midrib = series(4, (index): Point => [0, (0.4 - 0.26 * index) * size])
  const sideVeins = [-1, 1].flatMap((side) =>
    series(3, (k): Point[] => {
      const y = (0.24 - 0.17 * k) * size
      return [
        [0, y],
        [side * 0.17 * size, y - 0.09 * size],
      ]
    }),
  )
  const stalk: Point[] = [
    [0, 0.4 * size],
    [-0.03 * size, 0.52 * size],
  ]
  return { contour, veins: [midrib, ...sideVeins, stalk], holes: [] }
}

function cannabis(size: number, noise2D: Noise2D): LeafShape {
  const blades = series(7, (index) => {
    // Blades stand 20 degrees apart, from -60 to 60. The middle one is 0.48 of the size; the
    // others grow outwards from 0.30 to 0.34.
    const fromMiddle = Math.abs(index - 3)
    const length = fromMiddle === 0 ? 0.48 * size : (0.28 + 0.02 * fromMiddle) * size
    return blade(length, ((index - 3) * Math.PI) / 9, index, noise2D)
  })
  const stem: Point[] = [
    [0, 0],
    [0, 0.15 * size],
  ]
  return {
    contour: blades.flatMap(({ edges }) => edges),
    veins: [...blades.map(({ vein }) => vein), stem],
    holes: [],
  }
}

/** One serrated finger, from the leaf's base up one edge and down the other. */
function blade(length: number, angle: number, index: number, noise2D: Noise2D) {
  // Turns a distance along the blade and one to its side into leaf coordinates. At angle 0 the
  // blade points up: 10 along is (0, -10).
  const place = (along: number, aside: number): Point => [
    Math.sin(angle) * along + Math.cos(angle) * aside,
    -Math.cos(angle) * along + Math.sin(angle) * aside,
  ]
  const edge = (side: number) =>
    series(13, (step): Point => {
      const u = step / 12
      // Every second point is drawn in to 0.7 of the width, which cuts the teeth. The sine brings
      // the width to 0 at the base and the tip.
      const tooth = step % 2 === 1 ? 0.7 : 1
      const width = 0.13 * length * Math.sin(Math.PI * u) * tooth
      const [x, y] = place(u * length, side * width)
      return [x + 0.4 * noise2D(step, index), y + 0.4 * noise2D(index, step * side)]
    })
  // The second edge is reversed to run from tip to base. Each blade thus ends near where the next
  // begins, and all seven can join into one line.
  return {
    edges: [...edge(-1), ...edge(1).reverse()],
    vein: [place(0, 0), place(0.9 * length, 0)],
  }
}
