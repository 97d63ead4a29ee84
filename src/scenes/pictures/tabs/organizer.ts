/*
 * Builds and animates a tilted month sheet, a small timeline, three half moons and a flock over
 * clouds. The marks on the days are chosen once at build and then read twice per draw call: first
 * for the sheet with its circles and ticks, and later for the flowers on top. Both passes use the
 * same position and angle and the same cell positions, which is what keeps flowers and cells
 * aligned. The moons are figures, so each is moved before it is drawn.
 */
import { at, box, circle, ink, line, type Pen, polyline } from "@/scenes/pen"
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
  type SceneFigure,
} from "../elements"
import { createSceneRandom } from "../model/random"
import { scenePalette } from "../palette"
import type { TabScene } from "../scene"

const SHEET = { width: 260, height: 190, header: 18 }
/**
 * The header is taken off before the rows are divided: (190 - 18) / 5 gives 34.4 a row, and 260 /
 * 7 about 37.1 a column.
 */
const CELL = { width: SHEET.width / 7, height: (SHEET.height - SHEET.header) / 5 }
const FLOWERS = 4

interface Organizer {
  clouds: Cloud[]
  flock: BirdFlock
  calendar: { x: number; y: number; angle: number; days: { marked: boolean; ticked: boolean }[] }
  ticks: number[]
  moons: { figure: SceneFigure; phase: number }[]
  leaves: Leaf[]
}

/** A month on the wall, with its flowers and what is done. */
export const organizer: TabScene<Organizer> = {
  build(width, height, seed, noise2D) {
    const random = createSceneRandom(seed)
    return {
      clouds: buildClouds(width, height, 3, seed),
      flock: buildBirdFlock(width, height, seed),
      calendar: {
        x: width - 156,
        y: height - 95,
        angle: 0.04 + 0.04 * random(),
        days: Array.from({ length: 35 }, () => ({
          marked: random() < 0.2,
          ticked: random() < 0.1,
        })),
      },
      ticks: Array.from({ length: 5 }, () => 170 * random()),
      moons: [
        { figure: figureAt(width - 85, 130, "follow"), phase: 0.25 },
        { figure: figureAt(65, 0.6 * height, "none"), phase: 0.5 },
        { figure: figureAt(0.5 * width, height - 45, "none"), phase: 0.75 },
      ],
      leaves: [
        makeLeaf("palm", 35, height - 110, 75, 0.1, noise2D),
        makeLeaf("palm", width - 65, 0.35 * height, 42, -0.15, noise2D),
      ],
    }
  },

  draw(pen, state, t, width, height, noise3D, pointer) {
    const { x, y, angle, days } = state.calendar
    drawClouds(pen, state.clouds, t, width, height, noise3D)
    drawBirdFlock(pen, state.flock, t, width, noise3D)
    at(pen, x, y, angle, () => drawCalendar(pen, days))
    drawTimeline(pen, state.ticks)
    for (const { figure, phase } of state.moons) {
      moveFigure(figure, pointer, t)
      // The phase only shifts when a moon brightens, between 0.2 and 0.5 opacity; the shape is the
      // same for all three.
      const alpha = 0.35 + 0.15 * Math.sin(0.4 * t + 3 * phase)
      ink(pen, scenePalette.secondaryStroke(alpha), 1.2)
      drawHalfMoon(pen, figure.currentX, figure.currentY)
    }
    // The flowers come after the moons, so a moon that moves over the sheet doesn't cover them.
    at(pen, x, y, angle, () => drawFlowers(pen, days))
    drawSwayingLeaves(pen, state.leaves, t, noise3D, { sway: 7, tilt: true })
  },
}

type Days = Organizer["calendar"]["days"]

/**
 * Gives the centre of a cell relative to the middle of the sheet, so it is only valid inside the
 * shifted and turned drawing. Index 8 is column 1, row 1: x is 1.5 * 37.14 - 130, about -74.3, and
 * y is 18 + 1.5 * 34.4 - 95, or -25.4.
 */
const cellOf = (index: number) => ({
  x: ((index % 7) + 0.5) * CELL.width - SHEET.width / 2,
  y: SHEET.header + (Math.floor(index / 7) + 0.5) * CELL.height - SHEET.height / 2,
})

function drawCalendar(pen: Pen, days: Days) {
  const [right, bottom] = [SHEET.width / 2, SHEET.height / 2]
  const top = SHEET.header - bottom
  ink(pen, scenePalette.primaryStroke(0.25), 1.2)
  box(pen, -right, -bottom, SHEET.width, SHEET.height, 6)
  ink(pen, scenePalette.primaryStroke(0.3), 1.5)
  line(pen, -right, top, right, top)
  ink(pen, scenePalette.primaryStroke(0.15), 0.8)
  // Both grid loops start at 1 and stop before the last edge, because the box and the header line
  // already draw the outer ones.
  for (let k = 1; k < 7; k++) line(pen, k * CELL.width - right, top, k * CELL.width - right, bottom)
  for (let k = 1; k < 5; k++) line(pen, -right, top + k * CELL.height, right, top + k * CELL.height)
  days.forEach(({ marked, ticked }, index) => {
    const { x, y } = cellOf(index)
    if (marked) {
      ink(pen, scenePalette.primaryStroke(0.35), 1.5)
      circle(pen, x, y, 3.5)
    }
    if (ticked) {
      ink(pen, scenePalette.primaryStroke(0.4), 1.5)
      polyline(pen, [
        [x - 5, y],
        [x - 1, y + 4],
        [x + 6, y - 5],
      ])
    }
  })
}

function drawFlowers(pen: Pen, days: Days) {
  // Days are filtered before the cut, so the flowers go to the first four marked days; with fewer
  // marked days there are fewer flowers, and with none the loop does nothing.
  const marked = days.flatMap((day, index) => (day.marked ? [cellOf(index)] : []))
  ink(pen, scenePalette.primaryStroke(0.3), 1)
  for (const { x, y } of marked.slice(0, FLOWERS)) {
    circle(pen, x, y, 1.5)
    for (let petal = 0; petal < 5; petal++) {
      // Five petals sit 72 degrees apart, with the first pointing straight up.
      const angle = (petal * 2 * Math.PI) / 5 - Math.PI / 2
      circle(pen, x + 4 * Math.cos(angle), y + 4 * Math.sin(angle), 2)
    }
  }
}

function drawTimeline(pen: Pen, ticks: number[]) {
  const [x, y, end] = [45, 130, 225]
  ink(pen, scenePalette.primaryStroke(0.25), 1.5)
  line(pen, x, y, end, y)
  polyline(pen, [
    [end - 7, y - 5],
    [end, y],
    [end - 7, y + 5],
  ])
  for (const tick of ticks) line(pen, x + tick, y - 5, x + tick, y + 5)
}

/**
 * Uses the ink set by the caller. The right half of a narrow ellipse, as tall as the circle, meets
 * it at top and bottom and forms the inner edge.
 */
function drawHalfMoon(pen: Pen, x: number, y: number) {
  circle(pen, x, y, 8)
  pen.beginPath()
  pen.ellipse(x, y, 3.5, 8, 0, -Math.PI / 2, Math.PI / 2)
  pen.stroke()
}
