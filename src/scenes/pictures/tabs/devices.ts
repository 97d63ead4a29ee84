/*
 * Builds and animates a picture of a sensor box with an antenna, stepped board traces, two radio
 * sources and dots that travel between points. The build step lays everything out once from the
 * seed, and each draw call then paints it from back to front. The traces stay as built, while
 * glows and waves are worked out from t alone. The sensor figure and the progress of the dots are
 * changed in place while drawing, so a built state carries over from one call to the next.
 */
import { box, circle, disc, ink, line, type Pen, type Point, polyline } from "@/scenes/pen"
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
import type { Noise2D, TabScene } from "../scene"

const SENSOR = { width: 140, height: 90 }

interface Radio {
  x: number
  y: number
  facing: number
  phase: number
}

interface Dot {
  from: Point
  to: Point
  progress: number
  step: number
}

interface Devices {
  clouds: Cloud[]
  sensor: SceneFigure
  traces: Point[][]
  radios: Radio[]
  dots: Dot[]
  leaves: Leaf[]
}

/** A sensor that reports, and the ways its readings take. */
export const devices: TabScene<Devices> = {
  build(width, height, seed, noise2D) {
    // Values are taken from this generator in the order the dots are written, so adding or moving
    // a call changes the dots that a seed gives.
    const random = createSceneRandom(seed)
    return {
      clouds: buildClouds(width, height, 3, seed),
      sensor: figureAt(width - 170, 130, "follow"),
      traces: Array.from({ length: 6 }, (_, index) => buildTrace(index, height, noise2D)),
      radios: [
        { x: width - 100, y: 140, facing: 0.75 * Math.PI, phase: 0 },
        { x: 70, y: 0.45 * height, facing: 0.25 * Math.PI, phase: 1.5 },
      ],
      dots: Array.from({ length: 8 }, () => ({
        from: [random() * 0.3 * width, 0.5 * height + random() * 0.3 * height],
        to: [0.5 * width + random() * 0.4 * width, 100 + random() * 0.4 * height],
        progress: random(),
        step: 0.002 + 0.002 * random(),
      })),
      leaves: [
        makeLeaf("simple", 40, height - 110, 80, 0.15, noise2D),
        makeLeaf("simple", 35, 120, 45, -0.1, noise2D),
      ],
    }
  },

  draw(pen, state, t, width, height, noise3D, pointer) {
    drawClouds(pen, state.clouds, t, width, height, noise3D)
    // The figure is moved first because drawSensor reads its current position.
    moveFigure(state.sensor, pointer, t)
    drawSensor(pen, state.sensor, t)
    for (const trace of state.traces) drawTrace(pen, trace)
    for (const radio of state.radios) drawRadio(pen, radio, t)
    // Set once for all the dots, since moveDot sets no ink of its own.
    ink(pen, scenePalette.primaryStroke(0.3), 1.5)
    for (const dot of state.dots) moveDot(pen, dot)
    drawSwayingLeaves(pen, state.leaves, t, noise3D, { sway: 12 })
  },
}

/**
 * Even indexes step 12 to the right and odd ones 12 to the left. For index 0 the five even steps
 * add up to 60 right and 60 down, and noise shapes the rest. x and y carry over from step to step,
 * so the first point already lies one step from the start.
 */
function buildTrace(index: number, height: number, noise2D: Noise2D): Point[] {
  const side = index % 2 === 0 ? 12 : -12
  let x = 25 + 40 * noise2D(index, 0)
  let y = height - 220 + 25 * index
  // Five even steps, each along the board and then down, and three loose ones.
  return Array.from({ length: 8 }, (_, step): Point => {
    x += step < 5 ? side : 15 * noise2D(index, step)
    y += step < 5 ? 12 : 8 + 6 * noise2D(step, index)
    return [x, y]
  })
}

function drawSensor(pen: Pen, { currentX: x, currentY: y }: SceneFigure, t: number) {
  const { width, height } = SENSOR
  const [middle, bottom] = [x + width / 2, y + height]
  ink(pen, scenePalette.primaryStroke(0.4), 2.2)
  box(pen, x, y, width, height, 6)
  polyline(pen, [
    [middle, y],
    [middle + 4, y - 10],
    [middle - 4, y - 19],
    [middle + 3, y - 28],
    [middle, y - 38],
  ])
  ink(pen, scenePalette.primaryStroke(0.25), 1.2)
  const [left, top] = [x + 0.22 * width, y + 0.22 * height]
  box(pen, left, top, 0.56 * width, 0.38 * height, 3)
  // Lengths are shares of the sensor's width, not of the inner box: 0.42 * 140 is 58.8, which fits
  // the box's 78.4.
  for (const [row, length] of [0.42, 0.3, 0.36].entries()) {
    line(pen, left + 7, top + 8 + 9 * row, left + 7 + length * width, top + 8 + 9 * row)
  }
  const glow = 0.15 + 0.2 * (0.5 + 0.5 * Math.sin(1.5 * t))
  disc(pen, x + width - 12, y + 12, 4, scenePalette.primaryStroke(glow))
  for (let k = 0; k < 3; k++) {
    // Each wider arc lags the one before by 0.6, so the pulse seems to run outwards from the
    // antenna's tip.
    const alpha = 0.1 + 0.12 * (0.5 + 0.5 * Math.sin(t - 0.6 * k))
    ink(pen, scenePalette.secondaryStroke(alpha), 1.2)
    pen.beginPath()
    pen.arc(middle, y - 38, 8 + 7 * k, -0.75 * Math.PI, -0.25 * Math.PI)
    pen.stroke()
  }
  ink(pen, scenePalette.primaryStroke(0.3), 1.5)
  pen.beginPath()
  pen.moveTo(middle, bottom)
  pen.bezierCurveTo(middle + 22, bottom + 12, middle - 22, bottom + 24, middle + 4, bottom + 38)
  pen.stroke()
}

function drawTrace(pen: Pen, trace: Point[]) {
  for (const [index, [x, y]] of trace.slice(1).entries()) {
    // Because slice(1) shifts the indexes by one, trace[index] is the point before [x, y].
    const [fromX, fromY] = trace[index]!
    // Eight points make seven segments, and 5 / 7 is the first share above 0.6, so the last three,
    // which lead to the loose points, are fainter and thinner.
    const isFar = (index + 1) / (trace.length - 1) > 0.6
    ink(pen, scenePalette.primaryStroke(isFar ? 0.22 : 0.28), isFar ? 0.8 : 1)
    line(pen, fromX, fromY, x, fromY)
    line(pen, x, fromY, x, y)
  }
  const [endX, endY] = trace.at(-1)!
  ink(pen, scenePalette.primaryStroke(0.35), 1.5)
  circle(pen, endX, endY, 2.5)
}

function drawRadio(pen: Pen, { x, y, facing, phase }: Radio, t: number) {
  for (let k = 0; k < 4; k++) {
    const alpha = 0.22 * (0.5 + 0.5 * Math.sin(0.8 * t - 0.5 * k + phase))
    ink(pen, scenePalette.secondaryStroke(alpha), 1.2)
    pen.beginPath()
    pen.arc(x, y, 10 + 14 * k, facing - 0.8, facing + 0.8)
    pen.stroke()
  }
}

function moveDot(pen: Pen, dot: Dot) {
  // Progress moves per call and not with t. The remainder keeps it below 1, so a dot that arrives
  // starts again near its origin; at a step of 0.002 one trip takes 500 calls.
  dot.progress = (dot.progress + dot.step) % 1
  const [fromX, fromY] = dot.from
  const [toX, toY] = dot.to
  circle(pen, fromX + (toX - fromX) * dot.progress, fromY + (toY - fromY) * dot.progress, 2)
}
