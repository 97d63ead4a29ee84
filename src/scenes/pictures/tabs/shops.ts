/*
 * Draws a storefront with filled shelves, two shopping bags, drifting price tags and leaves.
 * `build` draws lots for the tags and places the leaves; the shop and the bags have fixed shapes
 * and only `draw` knows where they go. `drawStorefront` works in coordinates of its own, which
 * `at` moves into place. Several helpers set no ink themselves and take over what their caller has
 * set last.
 */
import { at, box, circle, ink, line, type Pen } from "@/scenes/pen"
import {
  buildClouds,
  type Cloud,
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
import type { Noise3D, TabScene } from "../scene"

const FRONT = { width: 230, height: 190 }
/**
 * One kind for each size that `build` asks for, in the same order; a further size needs a further
 * kind here.
 */
const LEAVES = ["cannabis", "cannabis", "monstera"] as const

interface Shops {
  clouds: Cloud[]
  frontX: number
  tags: { figure: SceneFigure; rotation: number }[]
  leaves: Leaf[]
}

/** A storefront, and what is carried home from it. */
export const shops: TabScene<Shops> = {
  build(width, height, seed, noise2D) {
    const random = createSceneRandom(seed)
    return {
      clouds: buildClouds(width, height, 4, seed),
      frontX: width - 190,
      tags: Array.from({ length: 4 }, (_, index) => {
        // The numbers are taken in the order across, down, rotation. Another order would give the
        // same seed another picture.
        const x = 0.2 * width + 0.5 * width * random()
        const y = 120 + random() * (height - 200)
        // Between -0.15 and 0.15, so tags lean to both sides.
        const rotation = (random() - 0.5) * 0.3
        return { figure: figureAt(x, y, index < 2 ? "follow" : "none"), rotation }
      }),
      leaves: placeLeaves(width, height, 3, [90, 70, 55], seed + 5).map(({ x, y, size }, index) =>
        makeLeaf(LEAVES[index]!, x + 40, y + 40, size, (seed + index) * 0.01, noise2D),
      ),
    }
  },

  draw(pen, state, t, width, height, noise3D, pointer) {
    drawClouds(pen, state.clouds, t, width, height, noise3D)
    at(pen, state.frontX, 100, 0, () => drawStorefront(pen))
    // Holds for both bags, because `drawBag` sets no ink.
    ink(pen, scenePalette.primaryStroke(0.3), 1.5)
    drawBag(pen, 25, height - 85, 48, 58)
    drawBag(pen, 78, height - 75, 42, 52)
    for (const { figure, rotation } of state.tags) {
      moveFigure(figure, pointer, t)
      drawTag(pen, figure, rotation, t, noise3D)
    }
    drawSwayingLeaves(pen, state.leaves, t, noise3D, { sway: 7, tilt: true })
  },
}

function drawStorefront(pen: Pen) {
  // The window's right and lower edges, 218 and 180; it starts at 12 and 42.
  const [right, bottom] = [FRONT.width - 12, FRONT.height - 10]
  ink(pen, scenePalette.primaryStroke(0.4), 2.2)
  const scallop = FRONT.width / 5
  pen.beginPath()
  pen.moveTo(0, 30)
  for (let k = 0; k < 5; k++) {
    // The control points lie 12 below and 12 above the line in turn. A curve goes halfway to its
    // control point, so the awning's edge swings between 36 and 24.
    pen.quadraticCurveTo((k + 0.5) * scallop, k % 2 === 0 ? 42 : 18, (k + 1) * scallop, 30)
  }
  pen.stroke()
  line(pen, 0, 16, FRONT.width, 16)
  // Six lines for five strips, since both ends need one.
  for (let k = 0; k <= 5; k++) line(pen, k * scallop, 16, k * scallop, 30)
  box(pen, 12, 42, right - 12, bottom - 42, 2)
  line(pen, (12 + right) / 2, 42, (12 + right) / 2, bottom)
  // The shelves divide the window's height into thirds, at 88 and 134.
  for (const shelf of [0, 1]) drawShelf(pen, shelf, right, 42 + ((shelf + 1) * (bottom - 42)) / 3)
  ink(pen, scenePalette.secondaryStroke(0.25), 0.9)
  line(pen, FRONT.width - 8, 30, FRONT.width - 8, 38)
  box(pen, FRONT.width - 16, 38, 16, 12, 2)
}

function drawShelf(pen: Pen, shelf: number, right: number, y: number) {
  ink(pen, scenePalette.primaryStroke(0.2), 1.2)
  line(pen, 12, y, right, y)
  for (let index = 0; index < 5; index++) {
    // Boxes grow along the shelf, from 12 by 14 to 20 by 26.
    const [width, height] = [12 + 2 * index, 14 + 3 * index]
    // The second shelf is shifted by half a box so that the two don't look alike. On the first,
    // box 0 ends at 32 and box 1 starts at 52, which puts the first plant at 42, midway.
    const x = 20 + 32 * index + (shelf * width) / 2
    if (x + width < right) box(pen, x, y - height, width, height, 1.5)
    // Two plants stand in the gaps that the smaller boxes leave.
    if (index % 2 === 0 && index < 4) drawPottedPlant(pen, x + width + 10 - index, y)
  }
}

function drawPottedPlant(pen: Pen, x: number, y: number) {
  pen.beginPath()
  pen.moveTo(x - 5, y - 8)
  pen.lineTo(x - 3.5, y)
  pen.lineTo(x + 3.5, y)
  pen.lineTo(x + 5, y - 8)
  pen.closePath()
  // A second part of the same path, so that pot and plant need one stroke. Both leaves start and
  // end at the top of the stem, 14 above the shelf.
  pen.moveTo(x, y - 8)
  pen.lineTo(x, y - 14)
  pen.quadraticCurveTo(x + 7, y - 22, x + 8, y - 14)
  pen.quadraticCurveTo(x + 4, y - 12, x, y - 14)
  pen.quadraticCurveTo(x - 7, y - 20, x - 7, y - 13)
  pen.quadraticCurveTo(x - 4, y - 11, x, y - 14)
  pen.stroke()
}

function drawBag(pen: Pen, x: number, y: number, width: number, height: number) {
  const right = x + width
  pen.beginPath()
  pen.moveTo(x + 3, y)
  pen.lineTo(x, y + height)
  pen.lineTo(right, y + height)
  pen.lineTo(right - 3, y)
  // The opening sags by 8 in the middle, half of the control point's 16.
  pen.quadraticCurveTo(x + width / 2, y + 16, x + 3, y)
  // Moves without a line, so the handle isn't joined to the bag's outline.
  pen.moveTo(x + 0.3 * width, y + 6)
  pen.bezierCurveTo(x + 0.3 * width, y - 14, x + 0.7 * width, y - 14, x + 0.7 * width, y + 6)
  pen.stroke()
}

function drawTag(pen: Pen, figure: SceneFigure, rotation: number, t: number, noise3D: Noise3D) {
  const { baseX, baseY, currentX, currentY } = figure
  // The noise is read at the base position, so tags in different places drift differently. One
  // value serves both directions, which makes a tag slide along a slanted line.
  const drift = 2.5 * noise3D(0.01 * baseX, 0.01 * baseY, 0.05 * t)
  const turn = rotation + 0.05 * noise3D(0.01 * baseX, 0, 0.04 * t)
  at(pen, currentX + drift, currentY + drift / 2, turn, () => {
    ink(pen, scenePalette.primaryStroke(0.25), 1)
    box(pen, -8, -6, 16, 12, 2)
    circle(pen, -4, 0, 1.8)
  })
}
