import { at, disc, ink, line, oval, type Pen } from "@/scenes/pen"
import { figureAt, moveFigure, type SceneFigure } from "../elements"
import { createSceneRandom } from "../model/random"
import { getActiveTheme, scenePalette } from "../palette"
import { passedSince, type TabScene } from "../scene"
import { buildComets, type Comet, drawComets, stepComets } from "./comets"
import { withGlow } from "./glow"
import { buildStars, drawStars, type Star } from "./stars"

interface Kitten {
  figure: SceneFigure
  size: number
  phase: number
  blinkPhase: number
}

interface Kittens {
  stars: Star[]
  comets: Comet[]
  kittens: Kitten[]
  previous?: number
}

export const kittens: TabScene<Kittens> = {
  build(width, height, seed) {
    const random = createSceneRandom(seed)
    const kittens = Array.from({ length: 3 + Math.floor(2 * random()) }, () => {
      const x = (0.18 + 0.64 * random()) * width
      const y = 90 + (0.16 + 0.6 * random()) * (height - 90)
      return {
        figure: figureAt(x, y, "escape"),
        size: 28 + 26 * random(),
        phase: 2 * Math.PI * random(),
        blinkPhase: 2 * Math.PI * random(),
      }
    })
    const stars = buildStars(width, height, random, {
      area: 22000,
      most: 40,
      radius: [0.6, 1.6],
      hues: 1,
      speed: 0.4,
    })
    return { kittens, stars, comets: buildComets(width, height, random, 1) }
  },

  draw(pen, state, t, width, height, noise3D, pointer) {
    const dt = passedSince(state, t)
    drawStars(pen, state.stars, t, pointer, { light: [0.3, 0.4, 0.5], push: [80, 5] })
    stepComets(state.comets, dt, width, height)
    drawComets(pen, state.comets, getActiveTheme().secondary)
    for (const kitten of state.kittens) {
      const { figure, phase } = kitten
      moveFigure(figure, pointer, t)
      const x = figure.currentX + 6 * noise3D(0.01 * figure.baseX, 0, 0.08 * t)
      const y = figure.currentY + 4 * Math.sin(0.3 * t + phase)
      at(pen, x, y, 0, () => drawKitten(pen, kitten, t))
    }
  },
}

function drawKitten(pen: Pen, { size: s, blinkPhase }: Kitten, t: number) {
  for (const side of [-1, 1]) {
    ink(pen, scenePalette.primaryStroke(0.5), 2)
    pen.beginPath()
    pen.moveTo(side * 0.28 * s, -0.34 * s)
    pen.lineTo(side * 0.54 * s, -0.68 * s)
    pen.lineTo(side * 0.08 * s, -0.5 * s)
    pen.closePath()
    pen.stroke()
  }
  withGlow(pen, scenePalette.secondaryStroke(0.4), 10, () => {
    disc(pen, 0, 0, 0.5 * s, scenePalette.secondaryStroke(0.12))
    pen.stroke()
  })
  const open = 0.15 + 0.85 * (0.5 + 0.5 * Math.sin(1.3 * t + blinkPhase))
  for (const side of [-1, 1]) {
    oval(pen, side * 0.2 * s, -0.04 * s, 0.07 * s, 0.13 * s * open, scenePalette.primaryStroke(0.7))
    ink(pen, scenePalette.primaryStroke(0.35), 1)
    line(pen, side * 0.12 * s, 0.07 * s, side * 0.52 * s, -0.02 * s)
    line(pen, side * 0.12 * s, 0.17 * s, side * 0.52 * s, 0.18 * s)
  }
  pen.fillStyle = scenePalette.secondaryStroke(0.85)
  pen.beginPath()
  pen.moveTo(-0.05 * s, 0.1 * s)
  pen.lineTo(0.05 * s, 0.1 * s)
  pen.lineTo(0, 0.18 * s)
  pen.fill()
}
