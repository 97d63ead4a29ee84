/*
 * Builds and animates five puzzle pieces, four pulsing connectors and one leaf. Two of the pieces
 * are built in "escape" mode, and each draw call shifts their base a little towards a common
 * meeting point before the figure is moved and drawn. That drift is kept in the figures
 * themselves, so it adds up over calls and starts afresh only with a new build. The outline of a
 * piece is one closed path made from its four sides, while the connectors depend on t alone.
 */
import { at, circle, disc, ink, line, type Pen, type Point } from "@/scenes/pen"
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

type Side = "flat" | "outward" | "inward"

interface Piece {
  figure: SceneFigure
  sides: Side[]
  size: number
  rotation: number
}

interface Connector {
  x: number
  y: number
  angle: number
  phase: number
}

interface Extensions {
  clouds: Cloud[]
  pieces: Piece[]
  /** Half way between the two pieces that look for each other. */
  meeting: Point
  connectors: Connector[]
  leaf: Leaf
}

/** Pieces of a puzzle, two of which slowly find together. */
export const extensions: TabScene<Extensions> = {
  build(width, height, seed, noise2D) {
    const random = createSceneRandom(seed)
    // The first two places are the pair that drifts together, and the meeting point is their
    // midpoint: (120 + 60) / 2 is 90 from the right edge, and (140 + 160) / 2 is 150 down. Change
    // them together.
    const places: Point[] = [
      [width - 120, 140],
      [width - 60, 160],
      [50, height - 120],
      [width - 80, height - 80],
      [40, 200],
    ]
    return {
      clouds: buildClouds(width, height, 3, seed),
      pieces: places.map(([x, y], index) => ({
        figure: figureAt(x, y, index < 2 ? "escape" : "none"),
        sides: Array.from({ length: 4 }, () => sideOf(random())),
        size: 35 + 20 * random(),
        rotation: (random() - 0.5) * 0.4,
      })),
      meeting: [width - 90, 150],
      connectors: Array.from({ length: 4 }, () => ({
        x: 80 + random() * (width - 160),
        y: 150 + random() * (height - 250),
        angle: 2 * Math.PI * random(),
        phase: 2 * Math.PI * random(),
      })),
      leaf: makeLeaf("monstera", 30, height - 140, 110, 0.1, noise2D),
    }
  },

  draw(pen, state, t, width, height, noise3D, pointer) {
    const [meetingX, meetingY] = state.meeting
    drawClouds(pen, state.clouds, t, width, height, noise3D)
    for (const piece of state.pieces) {
      const { figure } = piece
      if (figure.interactionMode === "escape") {
        // Each call closes 0.08 percent of the gap that is left, so the approach slows down and
        // about 870 calls halve the distance. The base is shifted before moveFigure so that the
        // figure is moved with the new value.
        figure.baseX += (meetingX - figure.baseX) * 0.0008
        figure.baseY += (meetingY - figure.baseY) * 0.0008
      }
      moveFigure(figure, pointer, t)
      drawPiece(pen, piece, t, noise3D)
    }
    for (const connector of state.connectors) drawConnector(pen, connector, t)
    drawSwayingLeaves(pen, [state.leaf], t, noise3D, { sway: 12, tilt: true })
  },
}

/**
 * About 30 percent of the sides are flat, and the rest split evenly between outward and inward.
 */
const sideOf = (r: number): Side => (r < 0.3 ? "flat" : r < 0.65 ? "outward" : "inward")

function drawPiece(
  pen: Pen,
  { figure, sides, size, rotation }: Piece,
  t: number,
  noise3D: Noise3D,
) {
  // The base position feeds the noise, so pieces in different places wobble differently.
  const [x, y] = [0.01 * figure.baseX, 0.01 * figure.baseY]
  const wobble = 3 * noise3D(x, y, 0.05 * t)
  const turn = rotation + 0.06 * noise3D(x, 0, 0.04 * t)
  at(pen, figure.currentX + wobble, figure.currentY + wobble / 2, turn, () => {
    ink(pen, scenePalette.primaryStroke(0.45), 1.8)
    pen.beginPath()
    pen.moveTo(-size / 2, -size / 2)
    sides.forEach((side, index) => {
      const angle = (index * Math.PI) / 2
      // Along the top side from its left corner, turned to the side that it is.
      const to = (along: number, off: number): Point => {
        const [px, py] = [along * size, (-0.5 - off) * size]
        return [
          px * Math.cos(angle) - py * Math.sin(angle),
          px * Math.sin(angle) + py * Math.cos(angle),
        ]
      }
      if (side !== "flat") {
        pen.lineTo(...to(-0.12, 0))
        // The control point lies 0.2 of the size off the edge, but a quadratic curve reaches only
        // half of that, so a knob on a piece of size 40 stands out by 4.
        pen.quadraticCurveTo(...to(0, side === "outward" ? 0.2 : -0.2), ...to(0.12, 0))
      }
      pen.lineTo(...to(0.5, 0))
    })
    pen.closePath()
    pen.stroke()
  })
}

function drawConnector(pen: Pen, { x, y, angle, phase }: Connector, t: number) {
  const pulse = 0.5 + 0.5 * Math.sin(0.6 * t + phase)
  const color = scenePalette.primaryStroke(0.22 + 0.18 * pulse)
  ink(pen, color, 2)
  circle(pen, x, y, 7)
  disc(pen, x, y, 2, color)
  const [dx, dy] = [Math.cos(angle), Math.sin(angle)]
  // The same pulse drives length and opacity, so the arm is longest, at 35, when the connector is
  // strongest. The small cross follows the arm's end but stays upright at any angle.
  const end = 25 + 10 * pulse
  line(pen, x + 10 * dx, y + 10 * dy, x + end * dx, y + end * dy)
  ink(pen, scenePalette.primaryStroke(0.15), 0.8)
  line(pen, x + end * dx - 3, y + end * dy, x + end * dx + 3, y + end * dy)
  line(pen, x + end * dx, y + end * dy - 3, x + end * dx, y + end * dy + 3)
}
