import { at, disc, ink, line, oval, type Pen } from "@/scenes/pen"
import { createSceneRandom } from "../model/random"
import { hueStroke, scenePalette } from "../palette"
import { passedSince, type TabScene } from "../scene"
import { brown, gold, grey, orange, white } from "./christmasColors"
import { withGlow } from "./glow"
import { buildSleigh, drawSleigh, flySleigh, type Sleigh } from "./sleigh"

const TRUNK = { width: 8, height: 12 }

interface Christmas {
  /** Where everything stands. */
  ground: number
  tree: { x: number; size: number }
  ornaments: { dx: number; dy: number; color: number }[]
  starRadius: number
  gifts: { x: number; size: number; hue: number }[]
  elves: { x: number; size: number; phase: number }[]
  canes: { x: number; height: number }[]
  snowman: { x: number; size: number }
  sleigh: Sleigh
  previous?: number
}

export const christmas: TabScene<Christmas> = {
  build(width, height, seed) {
    const random = createSceneRandom(seed)
    const size = 0.26 * Math.min(width, height)
    const x = width * (0.2 + 0.16 * random())
    return {
      ground: height - 18,
      tree: { x, size },
      ornaments: Array.from({ length: 9 }, () => {
        const up = random()
        const dx = (random() - 0.5) * 0.7 * size * (1 - 0.7 * up)
        return { dx, dy: -up * size, color: Math.floor(3 * random()) }
      }),
      starRadius: 8 + 4 * random(),
      gifts: [0, 1, 0].map((hue, k) => ({
        x: x + (k - 1) * 0.34 * size,
        size: 12 + 8 * random(),
        hue,
      })),
      elves: [-1, 1].map((side) => ({
        x: x + side * size * (0.6 + 0.2 * random()),
        size: Math.max(14, 0.16 * size),
        phase: 2 * Math.PI * random(),
      })),
      canes: [-1, 1].map((side) => ({ x: x + side * 0.5 * size, height: 24 + 10 * random() })),
      snowman: {
        x: Math.min(width - 30, x + size * (1 + 0.3 * random())),
        size: Math.max(18, 0.2 * size),
      },
      sleigh: buildSleigh(width, random),
    }
  },

  draw(pen, state, t, width) {
    const { ground, tree } = state
    const dt = passedSince(state, t)
    drawTree(pen, state, t)
    at(pen, tree.x, ground - TRUNK.height - tree.size - 4, 0, () =>
      drawStar(pen, state.starRadius, t),
    )
    at(pen, state.snowman.x, ground, 0, () => drawSnowman(pen, state.snowman.size))
    for (const { x, height } of state.canes) at(pen, x, ground, 0, () => drawCane(pen, height))
    for (const { x, size, hue } of state.gifts) {
      at(pen, x, ground - 2, 0, () => drawGift(pen, size, hue))
    }
    for (const { x, size, phase } of state.elves) {
      const bob = Math.sin(2 * t + phase)
      at(pen, x, ground - 0.2 * size + 3 * bob, 0, () => drawElf(pen, size, bob))
    }
    flySleigh(state.sleigh, dt, width)
    drawSleigh(pen, state.sleigh, t)
  },
}

function drawTree(pen: Pen, { tree, ornaments, ground }: Christmas, t: number) {
  const { x, size } = tree
  const top = ground - TRUNK.height
  pen.fillStyle = brown(0.5)
  pen.fillRect(x - TRUNK.width / 2, top, TRUNK.width, TRUNK.height)
  pen.beginPath()
  pen.moveTo(x, top - size)
  pen.lineTo(x + 0.42 * size, top)
  pen.lineTo(x - 0.42 * size, top)
  pen.closePath()
  pen.fillStyle = scenePalette.secondaryStroke(0.4)
  pen.fill()
  ink(pen, scenePalette.secondaryStroke(0.7), 1.5)
  pen.stroke()
  const colors = [scenePalette.primaryStroke, gold, white]
  ornaments.forEach(({ dx, dy, color }, k) => {
    const light = 0.5 + 0.5 * (0.5 + 0.5 * Math.sin(1.5 * t + k))
    disc(pen, x + dx, top + dy, 2.6, (colors[color] ?? white)(light))
  })
}

function drawStar(pen: Pen, radius: number, t: number) {
  pen.fillStyle = gold(0.6 + 0.4 * (0.5 + 0.5 * Math.sin(2 * t)))
  pen.beginPath()
  for (let k = 0; k < 8; k++) {
    const angle = (k * Math.PI) / 4 - Math.PI / 2
    const reach = k % 2 === 0 ? radius : 0.4 * radius
    pen.lineTo(reach * Math.cos(angle), reach * Math.sin(angle))
  }
  pen.closePath()
  withGlow(pen, gold(0.6), 12, () => pen.fill())
}

function drawSnowman(pen: Pen, z: number) {
  const belly = -0.5 * z
  const chest = belly - (0.5 + 0.36 - 0.12) * z
  const head = chest - (0.36 + 0.26 - 0.1) * z
  ink(pen, grey(0.3), 1)
  for (const [y, radius] of [
    [belly, 0.5],
    [chest, 0.36],
    [head, 0.26],
  ] as const) {
    disc(pen, 0, y, radius * z, white(0.82))
    pen.stroke()
  }
  pen.fillStyle = grey(0.8)
  for (const side of [-1, 1]) disc(pen, side * 0.09 * z, head - 0.05 * z, 0.04 * z)
  for (const k of [-1, 0, 1]) disc(pen, 0, chest + 0.16 * k * z + 0.04 * z, 0.04 * z)
  pen.fillStyle = orange(0.9)
  pen.beginPath()
  pen.moveTo(0, head)
  pen.lineTo(0.24 * z, head + 0.05 * z)
  pen.lineTo(0, head + 0.08 * z)
  pen.fill()
  const neck = head + 0.24 * z
  ink(pen, scenePalette.primaryStroke(0.7), 0.12 * z)
  pen.beginPath()
  pen.moveTo(-0.24 * z, neck - 0.03 * z)
  pen.quadraticCurveTo(0, neck + 0.09 * z, 0.24 * z, neck - 0.03 * z)
  pen.moveTo(0.14 * z, neck + 0.02 * z)
  pen.lineTo(0.2 * z, neck + 0.3 * z)
  pen.stroke()
}

function drawCane(pen: Pen, height: number) {
  const stripe = 0.12 * height
  pen.beginPath()
  pen.moveTo(0, 0)
  pen.lineTo(0, -0.62 * height)
  pen.bezierCurveTo(0, -1.06 * height, 0.3 * height, -1.06 * height, 0.3 * height, -0.66 * height)
  ink(pen, scenePalette.primaryStroke(0.75), 0.18 * height)
  pen.stroke()
  // The round ends of the other lines would close the gaps between the stripes.
  pen.lineCap = "butt"
  pen.setLineDash([stripe, stripe])
  ink(pen, white(0.9), 0.07 * height)
  pen.stroke()
  pen.setLineDash([])
  pen.lineCap = "round"
}

function drawGift(pen: Pen, size: number, hue: number) {
  const half = size / 2
  pen.fillStyle = hueStroke(hue, 0.55)
  pen.fillRect(-half, -size, size, size)
  ink(pen, hueStroke(hue, 0.8), 1.2)
  pen.strokeRect(-half, -size, size, size)
  ink(pen, gold(0.9), 1.5)
  line(pen, 0, -size, 0, 0)
  line(pen, -half, -half, half, -half)
  disc(pen, 0, -size, 0.2 * size, gold(0.9))
}

function drawElf(pen: Pen, z: number, bob: number) {
  ink(pen, scenePalette.secondaryStroke(0.7), 1.5)
  pen.beginPath()
  pen.moveTo(0.22 * z, -0.5 * z)
  pen.quadraticCurveTo(0.5 * z, -0.55 * z, 0.56 * z, (-0.85 - 0.15 * bob) * z)
  pen.stroke()
  oval(pen, 0, -0.4 * z, 0.3 * z, 0.4 * z, scenePalette.secondaryStroke(0.6))
  disc(pen, 0, -0.95 * z, 0.24 * z, white(0.9))
  pen.fillStyle = grey(0.7)
  for (const side of [-1, 1]) disc(pen, side * 0.08 * z, -0.93 * z, 0.03 * z)
  pen.fillStyle = scenePalette.primaryStroke(0.8)
  pen.beginPath()
  pen.moveTo(-0.26 * z, -1.05 * z)
  pen.quadraticCurveTo(-0.06 * z, -1.5 * z, 0.16 * z, -1.7 * z)
  pen.lineTo(0.26 * z, -1.05 * z)
  pen.fill()
  disc(pen, 0.16 * z, -1.7 * z, 0.08 * z, white(0.95))
}
