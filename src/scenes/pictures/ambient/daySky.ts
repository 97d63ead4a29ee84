import { disc, ink, line, oval, type Pen } from "@/scenes/pen"
import {
  type BirdFlock,
  buildBirdFlock,
  buildClouds,
  type Cloud,
  drawBirdFlock,
  drawClouds,
  figureAt,
  moveFigure,
  type SceneFigure,
} from "../elements"
import { createSceneRandom } from "../model/random"
import { hueStroke, scenePalette } from "../palette"
import type { TabScene } from "../scene"
import { withGlow } from "./glow"

interface Balloon {
  figure: SceneFigure
  radius: number
  hue: number
  sway: number
}

interface DaySky {
  clouds: Cloud[]
  flock: BirdFlock
  balloons: Balloon[]
  sun: { x: number; y: number; radius: number }
}

export const daySky: TabScene<DaySky> = {
  build(width, height, seed) {
    const random = createSceneRandom(seed)
    const balloons = Array.from({ length: 3 + Math.floor(2 * random()) }, () => {
      const x = (0.15 + 0.7 * random()) * width
      const y = 90 + (0.3 + 0.55 * random()) * (height - 90)
      return {
        figure: figureAt(x, y, "escape"),
        radius: 14 + 12 * random(),
        hue: random() < 0.5 ? 0 : 1,
        sway: 2 * Math.PI * random(),
      }
    })
    return {
      clouds: buildClouds(width, height, 4, seed),
      flock: buildBirdFlock(width, height, seed),
      balloons,
      sun: {
        x: width * (0.66 + 0.22 * random()),
        y: 116 + 40 * random(),
        radius: 26 + 14 * random(),
      },
    }
  },

  draw(pen, state, t, width, height, noise3D, pointer) {
    drawSun(pen, state.sun, t)
    drawClouds(pen, state.clouds, t, width, height, noise3D)
    drawBirdFlock(pen, state.flock, t, width, noise3D)
    for (const balloon of state.balloons) {
      moveFigure(balloon.figure, pointer, t)
      drawBalloon(pen, balloon, t)
    }
  },
}

function drawSun(pen: Pen, { x, y, radius }: DaySky["sun"], t: number) {
  withGlow(pen, scenePalette.secondaryStroke(0.4), 22, () =>
    disc(pen, x, y, radius, scenePalette.primaryStroke(0.4)),
  )
  ink(pen, scenePalette.secondaryStroke(0.3), 2)
  for (let k = 0; k < 10; k++) {
    const angle = (k * Math.PI) / 5 + 0.1 * t
    const [dx, dy] = [Math.cos(angle), Math.sin(angle)]
    const [from, to] = [radius + 6, radius + 14 + 3 * Math.sin(t + k)]
    line(pen, x + from * dx, y + from * dy, x + to * dx, y + to * dy)
  }
}

function drawBalloon(pen: Pen, { figure, radius, hue, sway }: Balloon, t: number) {
  const x = figure.currentX + 6 * Math.sin(0.4 * t + sway)
  const bottom = figure.currentY + radius
  ink(pen, scenePalette.accentStroke(0.3), 1)
  pen.beginPath()
  pen.moveTo(x, bottom)
  pen.quadraticCurveTo(x + 3 * Math.sin(0.7 * t + sway), bottom + 9, x, bottom + 18)
  pen.stroke()
  oval(pen, x, figure.currentY, 0.85 * radius, radius, hueStroke(hue, 0.4))
  ink(pen, hueStroke(hue, 0.6), 1.5)
  pen.stroke()
}
