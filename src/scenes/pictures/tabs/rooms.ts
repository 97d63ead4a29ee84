/*
 * Draws two tilted floor plans with a drifting network of circles, among clouds, birds, leaves and
 * a sprout that keeps growing anew. `build` works out once what depends on size and seed,
 * including who is linked to whom, and `draw` paints that state for the time `t`. The figures are
 * moved before `drawNetwork`, since that reads their current positions. What is drawn later lies
 * on top, so the order of the calls is also the order of the layers.
 */
import { at, box, circle, disc, ink, line, type Pen } from "@/scenes/pen"
import {
  type BirdFlock,
  buildBirdFlock,
  buildClouds,
  type Cloud,
  drawBirdFlock,
  drawClouds,
  drawSwayingLeaves,
  figureAt,
  type Leaf,
  makeLeaf,
  moveFigure,
  placeLeaves,
  type SceneFigure,
} from "../elements"
import { createSceneRandom } from "../model/random"
import { scenePalette } from "../palette"
import type { Noise2D, Noise3D, TabScene } from "../scene"

const LARGE = { width: 280, height: 200 }
const SMALL = { width: 150, height: 110 }

/**
 * `x` and `y` are the centre, about which `drawPlan` turns the plan by `angle`.
 */
interface FloorPlan {
  x: number
  y: number
  width: number
  height: number
  angle: number
  /** Shares of the height at which a wall crosses it. */
  walls: number[]
  /** Shifts that keep the lines from looking ruled. */
  jitter: number[]
}

interface Rooms {
  clouds: Cloud[]
  flock: BirdFlock
  large: FloorPlan
  small: FloorPlan
  nodes: SceneFigure[]
  /** For each node the places of those that it is linked to. */
  links: Set<number>[]
  leaves: Leaf[]
}

/** Floor plans, and the network between what stands in them. */
export const rooms: TabScene<Rooms> = {
  build(width, height, seed, noise2D) {
    const nodes = buildNodes(width, height, seed)
    // Half of 280 is 140, so before the tilt the right side lies 40 short of the surface's edge.
    const large = { x: width - 180, y: height - 100, ...LARGE, angle: 0.06 }
    const small = { x: 80, y: 120, ...SMALL, angle: -0.04 }
    return {
      clouds: buildClouds(width, height, 3, seed),
      flock: buildBirdFlock(width, height, seed),
      large: { ...large, walls: [0.25, 0.5, 0.75], jitter: jitterOf(noise2D, 1) },
      small: { ...small, walls: [0.25], jitter: jitterOf(noise2D, 2) },
      nodes,
      links: linkNearest(nodes),
      leaves: buildLeaves(width, height, seed, noise2D),
    }
  },

  draw(pen, state, t, width, height, noise3D, pointer) {
    drawClouds(pen, state.clouds, t, width, height, noise3D)
    drawBirdFlock(pen, state.flock, t, width, noise3D)
    drawPlan(pen, state.large)
    drawPlan(pen, state.small)
    for (const node of state.nodes) moveFigure(node, pointer, t)
    drawNetwork(pen, state, t, noise3D)
    drawSprout(pen, state.large, t)
    drawSwayingLeaves(pen, state.leaves, t, noise3D, { sway: 12 })
  },
}

/**
 * The 36 values are shared out by index: 0 to 5 shift the ends of up to three walls, 6 to 20 the
 * measuring points sideways and 21 to 35 the same points up or down. A fourth wall would reuse
 * values of the points. The factor 31 reads another row of the noise for each plan.
 */
const jitterOf = (noise2D: Noise2D, plan: number) =>
  Array.from({ length: 36 }, (_, index) => noise2D(index, 31 * plan))

function buildNodes(width: number, height: number, seed: number): SceneFigure[] {
  const random = createSceneRandom(seed + 3)
  // Strips along the top, bottom, left and right, so that the middle stays free. They are
  // functions so that only the chosen strip takes numbers from `random`.
  const bands = [
    () => [random() * width, 100 + 40 * random()],
    () => [random() * width, height - 20 - 40 * random()],
    () => [20 + 40 * random(), 100 + random() * (height - 120)],
    () => [width - 20 - 40 * random(), 100 + random() * (height - 120)],
  ]
  return Array.from({ length: 7 }, (_, index) => {
    // A draw of 0.6 gives 2, the left strip. The draw has to stay below 1, as there is no strip
    // with index 4.
    const band = bands[Math.max(0, Math.floor(4 * random()))]!
    const [x, y] = band()
    return figureAt(x!, y!, index < 2 ? "escape" : "none")
  })
}

/**
 * Links each node to its nearest one. A node can end up with several links, because others may
 * choose it too, and the network may fall into separate groups. It takes two nodes or more: a lone
 * one would be linked to itself.
 */
function linkNearest(nodes: SceneFigure[]): Set<number>[] {
  const links = nodes.map(() => new Set<number>())
  nodes.forEach((node, index) => {
    // Without the infinite distance each node would be its own nearest. Base positions are
    // compared, so links don't depend on where a figure has moved.
    const distanceTo = (other: number) =>
      other === index
        ? Number.POSITIVE_INFINITY
        : Math.hypot(nodes[other]!.baseX - node.baseX, nodes[other]!.baseY - node.baseY)
    const nearest = nodes
      .map((_, other) => other)
      .reduce((best, other) => (distanceTo(other) < distanceTo(best) ? other : best))
    // Entered on both sides; where two nodes choose each other, the sets absorb the second entry.
    links[index]!.add(nearest)
    links[nearest]!.add(index)
  })
  return links
}

function buildLeaves(width: number, height: number, seed: number, noise2D: Noise2D): Leaf[] {
  const [first, second] = placeLeaves(width, height, 2, [90, 50], seed + 7)
  // The palm is drawn even when no place was found, then near the lower left corner; the second
  // leaf is left out instead.
  const palm = first ?? { x: 30, y: height - 80 }
  const leaves = [makeLeaf("palm", palm.x, palm.y, 90, 0.1, noise2D)]
  if (second) leaves.push(makeLeaf("simple", second.x, second.y, 50, -0.2, noise2D))
  return leaves
}

function drawPlan(pen: Pen, plan: FloorPlan) {
  const [right, bottom] = [plan.width / 2, plan.height / 2]
  at(pen, plan.x, plan.y, plan.angle, () => {
    ink(pen, scenePalette.primaryStroke(0.5), 2.7)
    box(pen, -right, -bottom, plan.width, plan.height, 8)
    ink(pen, scenePalette.primaryStroke(0.25), 1.5)
    plan.walls.forEach((share, index) => {
      // Counted from the centre: a share of 0.25 in a height of 200 gives 50 - 100 = -50.
      const y = share * plan.height - bottom
      line(pen, -right, y + 2 * plan.jitter[2 * index]!, right, y + 2 * plan.jitter[2 * index + 1]!)
    })
    // Only the plan with several walls gets points and measuring lines.
    if (plan.walls.length > 1) drawMeasures(pen, plan)
  })
}

function drawMeasures(pen: Pen, { width, height, jitter }: FloorPlan) {
  const [right, bottom] = [width / 2, height / 2]
  pen.fillStyle = scenePalette.primaryStroke(0.35)
  for (let index = 0; index < 15; index++) {
    // Five columns at sixths of the width and three rows at quarters of the height. Index 7 is
    // column 3, row 2, which is the centre before its shift.
    const x = (((index % 5) + 1) * width) / 6 - right + 3 * jitter[index + 6]!
    const y = ((Math.floor(index / 5) + 1) * height) / 4 - bottom + 3 * jitter[index + 21]!
    disc(pen, x, y, 1.8)
  }
  ink(pen, scenePalette.primaryStroke(0.15), 0.8)
  // Measuring lines stand 12 outside the lower and left sides, with a tick of 8 across each end.
  line(pen, -right, bottom + 12, right, bottom + 12)
  line(pen, -right, bottom + 8, -right, bottom + 16)
  line(pen, right, bottom + 8, right, bottom + 16)
  line(pen, -right - 12, -bottom, -right - 12, bottom)
  line(pen, -right - 16, -bottom, -right - 8, -bottom)
  line(pen, -right - 16, bottom, -right - 8, bottom)
}

function drawNetwork(pen: Pen, { nodes, links }: Rooms, t: number, noise3D: Noise3D) {
  // Worked out once per node, so that its circle and its lines use the same noise.
  const places = nodes.map(({ currentX, currentY, baseX, baseY }) => {
    const wobble = noise3D(0.5 * baseX, 0, 0.06 * t)
    const lift = noise3D(0, 0.5 * baseY, 0.05 * t)
    return { x: currentX, y: currentY, wobble, lift }
  })
  ink(pen, scenePalette.primaryStroke(0.2), 1)
  places.forEach((from, index) => {
    // Both nodes hold the link, so it is drawn twice. The far end follows the noise less than the
    // near one, which makes the two strokes spread slightly.
    for (const other of links[index]!) {
      const to = places[other]!
      line(
        pen,
        from.x + 6 * from.wobble,
        from.y + 4.5 * from.lift,
        to.x + 2.5 * to.wobble,
        to.y + 2 * to.lift,
      )
    }
  })
  ink(pen, scenePalette.primaryStroke(0.45), 1.8)
  // The same factors as at the near end of the lines, which therefore start at the circle's
  // centre.
  for (const { x, y, wobble, lift } of places) circle(pen, x + 6 * wobble, y + 4.5 * lift, 5)
}

function drawSprout(pen: Pen, plan: FloorPlan, t: number) {
  // Grows to 30 in 37.5 units of `t` and then starts again from nothing.
  const stem = (0.8 * t) % 30
  const [x, y] = [plan.x - 0.35 * plan.width, plan.y + 0.4 * plan.height]
  ink(pen, scenePalette.primaryStroke(0.28), 1)
  line(pen, x, y, x, y - stem)
  pen.beginPath()
  pen.moveTo(x, y - stem)
  // Out to the leaf's tip and back to the top of the stem. All offsets are shares of `stem`, so
  // the leaf grows along with it.
  pen.quadraticCurveTo(x + 0.3 * stem, y - 1.3 * stem, x + 0.5 * stem, y - stem)
  pen.quadraticCurveTo(x + 0.25 * stem, y - 0.8 * stem, x, y - stem)
  pen.stroke()
}
