/*
 * Draws a night picture with clouds, an owl, two constellations, small drifting rings and leaves.
 * Building fixes places and phases once from the seed; drawing works out the motion from the time
 * and the noise. Only the owl's state changes between frames: its place, which gives way to the
 * pointer, and the times of its blinks.
 */
import { at, circle, ellipse, ink, line, type Pen } from "@/scenes/pen"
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
import { createSceneRandom, type SceneRandom } from "../model/random"
import { scenePalette } from "../palette"
import type { Noise3D, TabScene } from "../scene"

/**
 * Body, head, tufts and eyes are measured in shares of this, in pixels, so they grow together; the
 * beak's width and the gaze are fixed.
 */
const OWL = 80
const BLINK = 0.2

interface Star {
  x: number
  y: number
  radius: number
  phase: number
}

/**
 * Links hold indexes into the stars, so reordering the stars changes which of them are joined.
 */
interface Constellation {
  stars: Star[]
  links: [from: number, to: number][]
}

interface Chat {
  clouds: Cloud[]
  owl: { figure: SceneFigure; lastBlink: number; interval: number }
  constellations: Constellation[]
  motes: { x: number; y: number; phase: number }[]
  leaves: Leaf[]
}

/** An owl that listens under the stars. */
export const chat: TabScene<Chat> = {
  build(width, height, seed, noise2D) {
    // The clouds take the seed itself and make their own generator, so their count doesn't shift
    // the numbers used for the rest.
    const random = createSceneRandom(seed)
    return {
      clouds: buildClouds(width, height, 4, seed),
      owl: {
        figure: figureAt(width - 120, 160, "escape"),
        lastBlink: 0,
        interval: 8 + 7 * random(),
      },
      constellations: [
        buildArc(60, height - 160, random),
        buildWheel(0.4 * width, height - 80, random),
      ],
      motes: Array.from({ length: 12 }, () => ({
        x: random() * width,
        y: 120 + random() * (height - 140),
        phase: 2 * Math.PI * random(),
      })),
      leaves: [
        makeLeaf("monstera", 30, 180, 60, 0.08, noise2D),
        makeLeaf("simple", width - 50, height - 60, 40, -0.1, noise2D),
        makeLeaf("palm", 50, 0.5 * height, 50, 0.15, noise2D),
      ],
    }
  },

  draw(pen, state, t, width, height, noise3D, pointer) {
    drawClouds(pen, state.clouds, t, width, height, noise3D)
    // The owl has to move before it is drawn, or it would trail the pointer by a frame.
    moveFigure(state.owl.figure, pointer, t)
    drawOwl(pen, state.owl.figure, eyesOpen(state.owl, t, noise3D), t, noise3D)
    for (const constellation of state.constellations) drawConstellation(pen, constellation, t)
    for (const { x, y, phase } of state.motes) {
      ink(pen, scenePalette.secondaryStroke(0.15 + 0.07 * Math.sin(0.4 * t + phase)), 0.9)
      const [dx, dy] = [noise3D(0.01 * x, 0, 0.1 * t), noise3D(0, 0.01 * y, 0.1 * t)]
      circle(pen, x + 2 * dx, y + 1.5 * dy, 1)
    }
    drawSwayingLeaves(pen, state.leaves, t, noise3D, { sway: 12, tilt: true })
  },
}

function buildArc(x: number, y: number, random: SceneRandom): Constellation {
  const stars = Array.from({ length: 6 }, (_, k) => {
    // The angle turns from -45 to 105 degrees while the reach grows from 20 to 80, so the stars
    // lie on a flattened spiral. Star 0 is about 14 to the right and 8.5 above the given point.
    const angle = ((30 * k - 45) * Math.PI) / 180
    const reach = 20 + 12 * k
    return {
      x: x + reach * Math.cos(angle),
      y: y + 0.6 * reach * Math.sin(angle),
      radius: k === 0 ? 3 : 1.5 + random(),
      phase: k,
    }
  })
  return {
    stars,
    links: [
      [0, 1],
      [1, 2],
      [2, 3],
      [3, 4],
      [4, 5],
      [0, 3],
    ],
  }
}

function buildWheel(x: number, y: number, random: SceneRandom): Constellation {
  const rim = Array.from({ length: 6 }, (_, k) => ({
    x: x + 30 * Math.cos((k * Math.PI) / 3),
    y: y + 30 * Math.sin((k * Math.PI) / 3),
    radius: 1.5 + random(),
    phase: k + 7,
  }))
  // The hub is star 0, so rim star k is found at k + 1. The remainder closes the rim: for k = 5
  // the link goes from 6 back to 1.
  return {
    stars: [{ x, y, radius: 2.5, phase: 6 }, ...rim],
    links: rim.flatMap((_, k): [number, number][] => [
      [0, k + 1],
      [k + 1, ((k + 1) % 6) + 1],
    ]),
  }
}

function drawConstellation(pen: Pen, { stars, links }: Constellation, t: number) {
  ink(pen, scenePalette.primaryStroke(0.25), 0.8)
  for (const [from, to] of links) {
    line(pen, stars[from]!.x, stars[from]!.y, stars[to]!.x, stars[to]!.y)
  }
  for (const { x, y, radius, phase } of stars) {
    // The phase also sets the pace, so stars with different phases drift out of step. Opacity
    // stays between 0.14 and 0.3.
    const alpha = 0.22 + 0.08 * Math.sin(t * (0.3 + 0.1 * phase) + phase)
    ink(pen, scenePalette.primaryStroke(alpha), 1.5)
    circle(pen, x, y, radius)
  }
}

/** 1 while the eyes are open; in a blink they close and open again. */
function eyesOpen(owl: Chat["owl"], t: number, noise3D: Noise3D): number {
  // The next wait is 8 to 15 seconds, far longer than a blink, so one blink never cuts into
  // another. Noise at the current time varies it without a generator in the state.
  if (t - owl.lastBlink > owl.interval) {
    owl.lastBlink = t
    owl.interval = 8 + 7 * Math.abs(noise3D(t, 0, 0))
  }
  const elapsed = t - owl.lastBlink
  // Halfway through, at 0.1 seconds, the sine is 1 and the eyes are shut; at 0 and 0.2 they are
  // fully open. The result never falls below 0, which matters as it scales a radius.
  return elapsed < BLINK ? 1 - Math.abs(Math.sin((Math.PI * elapsed) / BLINK)) : 1
}

function drawOwl(pen: Pen, figure: SceneFigure, open: number, t: number, noise3D: Noise3D) {
  const gazeX = 2 * noise3D(0, 0, 0.07 * t)
  const gazeY = 1.5 * noise3D(50, 0, 0.06 * t)
  const breath = 1 + 0.04 * Math.sin(0.08 * t)
  at(pen, figure.currentX, figure.currentY, 0, () => {
    // The scaling comes after the move to the owl's place, so it swells around its own centre, by
    // up to 4 percent either way.
    pen.scale(breath, breath)
    ink(pen, scenePalette.accentStroke(0.3), 2.2)
    ellipse(pen, 0, 0.15 * OWL, 0.35 * OWL, 0.4 * OWL)
    ellipse(pen, 0, -0.2 * OWL, 0.28 * OWL, 0.25 * OWL)
    // The side mirrors tufts and eyes, but the gaze is added unmirrored, so both eyes look the
    // same way.
    for (const side of [-1, 1]) {
      drawTuft(pen, side)
      drawEye(pen, side * 0.12 * OWL + gazeX, -0.2 * OWL + gazeY, open)
    }
    ink(pen, scenePalette.primaryStroke(0.25), 1.2)
    pen.beginPath()
    pen.moveTo(-4, -0.1 * OWL)
    pen.lineTo(0, -0.02 * OWL)
    pen.lineTo(4, -0.1 * OWL)
    pen.closePath()
    pen.stroke()
  })
}

/**
 * One open line from the head up to the tip at -0.56 and down again further in.
 */
function drawTuft(pen: Pen, side: number) {
  ink(pen, scenePalette.primaryStroke(0.35), 1.8)
  pen.beginPath()
  pen.moveTo(side * 0.24 * OWL, -0.33 * OWL)
  pen.quadraticCurveTo(side * 0.29 * OWL, -0.46 * OWL, side * 0.27 * OWL, -0.56 * OWL)
  pen.quadraticCurveTo(side * 0.17 * OWL, -0.5 * OWL, side * 0.1 * OWL, -0.43 * OWL)
  pen.stroke()
}

function drawEye(pen: Pen, x: number, y: number, open: number) {
  ink(pen, scenePalette.secondaryStroke(0.45), 1.8)
  for (const radius of [0.1 * OWL, 0.06 * OWL, 0.03 * OWL]) {
    // Only the height shrinks in a blink, so a shut eye becomes a flat line.
    ellipse(pen, x, y, radius, radius * open)
  }
  ink(pen, scenePalette.secondaryStroke(0.3), 0.8)
  pen.beginPath()
  // A short arc at the upper left of both eyes, from -162 to -108 degrees, that flattens along
  // with the blink.
  pen.ellipse(x, y, 0.08 * OWL, 0.08 * OWL * open, 0, -0.9 * Math.PI, -0.6 * Math.PI)
  pen.stroke()
}
