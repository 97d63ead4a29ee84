/*
 * Builds and animates tree rings, a timeline with ten events, a short chart and a clock that shows
 * the local time. Ring shapes, event positions and chart values are fixed at build; drawing adds
 * slow movement from t, while the clock alone reads the system time on each call. The clock's
 * figure is the part moved by the pointer, and it has to be moved before its face is drawn.
 */
import { circle, curve, ink, line, type Pen, type Point, polyline } from "@/scenes/pen"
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
import type { Noise3D, TabScene } from "../scene"

const RING_ANGLES = 20
/**
 * The gaps widen by 1 from ring to ring: the radii begin 12, 21.5, 32 and end at 133.5.
 * drawTreeRings looks them up again by index, so the built rings must keep this order.
 */
const RINGS = Array.from({ length: 10 }, (_, index) => 12 + index * (0.5 * index + 9))

interface History {
  clouds: Cloud[]
  flock: BirdFlock
  /** For each ring its radius at each angle. */
  rings: number[][]
  events: number[]
  chart: number[]
  clock: SceneFigure
  leaves: Leaf[]
}

/** The years in a tree, and the time of day. */
export const history: TabScene<History> = {
  build(width, height, seed, noise2D) {
    const random = createSceneRandom(seed)
    return {
      clouds: buildClouds(width, height, 4, seed),
      flock: buildBirdFlock(width, height, seed),
      rings: RINGS.map((radius, index) =>
        Array.from(
          { length: RING_ANGLES },
          (_, angle) => radius * (1 + 0.08 * noise2D(2 * angle, index)),
        ),
      ),
      events: Array.from({ length: 10 }, () => 0.08 + 0.84 * random()),
      chart: Array.from({ length: 12 }, (_, k) => 30 * noise2D(0.6 * k, seed)),
      clock: figureAt(65, 130, "follow"),
      leaves: [
        makeLeaf("palm", width - 85, height - 110, 75, 0.12, noise2D),
        makeLeaf("palm", 35, 0.35 * height, 55, -0.08, noise2D),
      ],
    }
  },

  draw(pen, state, t, width, height, noise3D, pointer) {
    drawClouds(pen, state.clouds, t, width, height, noise3D)
    drawBirdFlock(pen, state.flock, t, width, noise3D)
    drawTreeRings(pen, state.rings, t, height, noise3D)
    drawTimeline(pen, state.events, t, width, height)
    ink(pen, scenePalette.primaryStroke(0.3), 1.5)
    polyline(
      pen,
      state.chart.map((value, k): Point => [width - 170 + (120 * k) / 11, 130 - value]),
    )
    moveFigure(state.clock, pointer, t)
    drawClock(pen, state.clock, new Date())
    drawSwayingLeaves(pen, state.leaves, t, noise3D, { sway: 12, tilt: true })
  },
}

function drawTreeRings(pen: Pen, rings: number[][], t: number, height: number, noise3D: Noise3D) {
  // The centre is near the bottom left corner, so the outer rings run past the edges of the
  // picture and only part of them shows.
  const [x, y] = [70, height - 50]
  rings.forEach((radii, index) => {
    const outline = radii.map((radius, step): Point => {
      // The step count must match the number of radii built for each ring; 20 steps of 18 degrees
      // close the circle.
      const angle = (2 * Math.PI * step) / RING_ANGLES
      // The movement is scaled by the ring's plain radius, so wide rings shift more than narrow
      // ones in proportion to their size.
      const breath = 0.05 * RINGS[index]! * noise3D(step, index, 0.018 * t)
      return [x + Math.cos(angle) * (radius + breath), y + Math.sin(angle) * (radius + breath)]
    })
    ink(pen, scenePalette.primaryStroke(index < 5 ? 0.28 : 0.2), index < 3 ? 1 : 0.6)
    curve(pen, outline, { closed: true })
  })
  ink(pen, scenePalette.primaryStroke(0.4), 1.5)
  circle(pen, x, y, 3)
  ink(pen, scenePalette.primaryStroke(0.12), 0.6)
  const reach = 1.1 * RINGS.at(-1)!
  for (let k = 0; k < 3; k++) {
    const angle = 0.3 + (k * 2 * Math.PI) / 3
    line(pen, x, y, x + reach * Math.cos(angle), y + reach * Math.sin(angle))
  }
}

function drawTimeline(pen: Pen, events: number[], t: number, width: number, height: number) {
  const x = width - 30
  const [top, bottom] = [100, 0.85 * height]
  ink(pen, scenePalette.primaryStroke(0.25), 1.5)
  line(pen, x, top, x, bottom)
  events.forEach((share, k) => {
    // With a height of 800 the line runs from 100 to 680, so a share of 0.5 lands at 390.
    const y = top + share * (bottom - top)
    // The offset of 10 * k puts the events out of step, so they don't all fade together.
    ink(pen, scenePalette.primaryStroke(0.25 + 0.15 * Math.sin(0.5 * t + 10 * k)), 1.5)
    line(pen, x - 12, y, x, y)
    circle(pen, x, y, 2.5)
  })
}

function drawClock(pen: Pen, { currentX: x, currentY: y }: SceneFigure, now: Date) {
  const hand = (turn: number, from: number, to: number) => {
    // A quarter turn is taken off because angle 0 points right: turn 0 then points up, and 15
    // hours gives 3 / 12, which points right. The hour marks use the same helper, drawn from 23 to
    // 28 instead of from the centre.
    const angle = turn * 2 * Math.PI - Math.PI / 2
    const [dx, dy] = [Math.cos(angle), Math.sin(angle)]
    line(pen, x + from * dx, y + from * dy, x + to * dx, y + to * dy)
  }
  ink(pen, scenePalette.primaryStroke(0.3), 1.5)
  circle(pen, x, y, 28)
  for (let tick = 0; tick < 4; tick++) hand(tick / 4, 23, 28)
  // Only the width changes for the hour and minute hands; they keep the colour set for the face.
  pen.lineWidth = 1.8
  hand((now.getHours() % 12) / 12, 0, 16)
  pen.lineWidth = 1.2
  hand(now.getMinutes() / 60, 0, 22)
  ink(pen, scenePalette.primaryStroke(0.25), 0.8)
  hand(now.getSeconds() / 60, 0, 24)
}
