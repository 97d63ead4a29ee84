/*
 * Builds and animates three shelves of jars, a balance that follows the pointer and a dropper with
 * ripples below it. The shelf heights are shared: they place the boards when drawing and the
 * bottoms of the jars when building, so both move together. The random jar sizes and lids are
 * settled once at build, and their fill is worked out from their position. After that only the
 * clouds, balance, dropper and leaves change between calls.
 */
import { circle, disc, ink, line, type Pen } from "@/scenes/pen"
import {
  buildClouds,
  type Cloud,
  drawClouds,
  drawSwayingLeaves,
  figureAt,
  type Leaf,
  makeLeaf,
  moveFigure,
  type SceneFigure,
} from "../elements"
import { createSceneRandom } from "../model/random"
import { scenePalette } from "../palette"
import type { Noise3D, TabScene } from "../scene"

const BOARDS = [120, 185, 250]
const BOARD = { x: 35, length: 150 }

interface Jar {
  x: number
  bottom: number
  width: number
  height: number
  hasLid: boolean
}

interface Inventory {
  clouds: Cloud[]
  jars: Jar[]
  balance: SceneFigure
  dropper: { x: number; y: number }
  leaves: Leaf[]
}

/** Jars on shelves, weighed and measured out. */
export const inventory: TabScene<Inventory> = {
  build(width, height, seed, noise2D) {
    const random = createSceneRandom(seed)
    return {
      clouds: buildClouds(width, height, 3, seed),
      jars: BOARDS.flatMap((bottom) =>
        Array.from({ length: 2 + Math.floor(2 * random()) }, (_, n) => ({
          x: 53 + 38 * n + 5 * random(),
          bottom,
          width: 14 + 10 * random(),
          height: 20 + 14 * random(),
          hasLid: random() < 0.6,
        })),
      ),
      balance: figureAt(width - 130, height - 65, "follow"),
      dropper: { x: width - 55, y: 0.4 * height },
      leaves: [
        makeLeaf("cannabis", width - 75, height - 95, 65, 0.08, noise2D),
        makeLeaf("cannabis", 55, height - 45, 38, -0.12, noise2D),
      ],
    }
  },

  draw(pen, state, t, width, height, noise3D, pointer) {
    drawClouds(pen, state.clouds, t, width, height, noise3D)
    for (const y of BOARDS) drawBoard(pen, y)
    for (const jar of state.jars) drawJar(pen, jar, noise3D)
    moveFigure(state.balance, pointer, t)
    // The tilt is an angle in radians taken from slow noise, so the beam sways without any stored
    // state.
    drawBalance(pen, state.balance, 0.08 * noise3D(0, 0, 0.12 * t))
    drawDropper(pen, state.dropper, t)
    drawSwayingLeaves(pen, state.leaves, t, noise3D, { sway: 7, tilt: true })
  },
}

function drawBoard(pen: Pen, y: number) {
  const right = BOARD.x + BOARD.length
  ink(pen, scenePalette.primaryStroke(0.35), 1.8)
  line(pen, BOARD.x, y, right, y)
  ink(pen, scenePalette.primaryStroke(0.35), 0.9)
  line(pen, BOARD.x, y, BOARD.x, y + 8)
  line(pen, right, y, right, y + 8)
}

function drawJar(pen: Pen, { x, bottom, width, height, hasLid }: Jar, noise3D: Noise3D) {
  const top = bottom - height
  // The third noise coordinate is fixed at 0, so a jar's level depends on its place and doesn't
  // move with time. For a height of 30, a noise value of 0.5 fills 15.
  const filled = height * (0.3 + 0.4 * noise3D(0.1 * x, 0.1 * bottom, 0))
  pen.fillStyle = scenePalette.primaryStroke(0.06)
  // Strongly negative noise makes the fill negative, for example 0.3 - 0.4 at -1; clamping it
  // leaves the jar empty instead of painting below the shelf.
  pen.fillRect(x, bottom - Math.max(0, filled), width, Math.max(0, filled))
  ink(pen, scenePalette.primaryStroke(0.3), 1.2)
  pen.beginPath()
  pen.roundRect(x, top, width, height, [2, 2, 4, 4])
  pen.stroke()
  if (hasLid) {
    pen.beginPath()
    // Going from PI to 0 passes over the top, which gives a dome, and closing the path draws its
    // flat base. At 0.4 of the width as radius, the lid is a little narrower than the jar.
    pen.arc(x + width / 2, top - 1, 0.4 * width, Math.PI, 0)
    pen.closePath()
    pen.stroke()
  }
  ink(pen, scenePalette.primaryStroke(0.15), 0.6)
  line(pen, x + 3, top + 0.45 * height, x + width - 3, top + 0.45 * height)
  line(pen, x + 3, top + 0.58 * height, x + width - 5, top + 0.58 * height)
}

function drawBalance(pen: Pen, { currentX: x, currentY: y }: SceneFigure, tilt: number) {
  ink(pen, scenePalette.primaryStroke(0.3), 1.5)
  pen.beginPath()
  pen.moveTo(x - 10, y)
  pen.lineTo(x + 10, y)
  pen.lineTo(x, y - 14)
  pen.closePath()
  pen.stroke()
  // A positive tilt lowers the right end, as y grows downwards: at 0.08 the right end sinks and
  // the left end rises by about 3.4.
  const [reachX, reachY] = [42 * Math.cos(tilt), 42 * Math.sin(tilt)]
  line(pen, x - reachX, y - 14 - reachY, x + reachX, y - 14 + reachY)
  for (const side of [-1, 1]) {
    const [endX, endY] = [x + side * reachX, y - 14 + side * reachY]
    ink(pen, scenePalette.primaryStroke(0.3), 0.8)
    // The strings use fixed offsets from the beam's end and ignore the tilt, so the pans stay
    // level. Their spread of 14 equals the pan's radius, so they meet its rim.
    line(pen, endX, endY, endX - 14, endY + 16)
    line(pen, endX, endY, endX + 14, endY + 16)
    ink(pen, scenePalette.primaryStroke(0.3), 1.5)
    pen.beginPath()
    pen.arc(endX, endY + 16, 14, 0, Math.PI)
    pen.closePath()
    pen.stroke()
  }
}

function drawDropper(pen: Pen, { x, y }: Inventory["dropper"], t: number) {
  const tip = y + 38
  ink(pen, scenePalette.primaryStroke(0.25), 1.2)
  circle(pen, x, y, 6)
  pen.beginPath()
  pen.moveTo(x - 3, y + 6)
  pen.lineTo(x - 3, tip - 6)
  pen.lineTo(x, tip)
  pen.lineTo(x + 3, tip - 6)
  pen.lineTo(x + 3, y + 6)
  pen.stroke()
  // The absolute sine keeps the drop between 0 and 10 below its starting point, so it stays above
  // the ripples at tip + 18.
  const fall = Math.abs(Math.sin(0.4 * t)) * 10
  disc(pen, x, tip + 3 + fall, 2, scenePalette.primaryStroke(0.25))
  for (let k = 0; k < 3; k++) {
    const spread = (0.3 * t + 0.4 * k) % 1
    // Opacity reaches 0 just as a ripple is widest, so its jump back to the smallest size isn't
    // noticed.
    ink(pen, scenePalette.primaryStroke(0.08 * (1 - spread)), 0.8)
    pen.beginPath()
    pen.ellipse(x, tip + 18, 3 + 9 * spread, 1 + 3 * spread, 0, 0, 2 * Math.PI)
    pen.stroke()
  }
}
