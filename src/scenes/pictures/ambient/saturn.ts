import { at, disc, ink, type Pen } from "@/scenes/pen"
import { figureAt, moveFigure, type SceneFigure } from "../elements"
import { createSceneRandom } from "../model/random"
import { getActiveTheme, hueStroke, scenePalette } from "../palette"
import { passedSince, type ScenePointer, type TabScene } from "../scene"
import { buildComets, type Comet, drawComets, stepComets } from "./comets"
import { withGlow } from "./glow"
import { buildNebula, drawNebula, type Nebula } from "./nebulae"
import { buildStars, pushByPointer, type Star } from "./stars"

const RINGS = [
  { scale: 1, alpha: 0.42, width: 2.2 },
  { scale: 0.86, alpha: 0.26, width: 1.4 },
  { scale: 0.72, alpha: 0.18, width: 1 },
]

interface Saturn {
  nebulae: Nebula[]
  stars: Star[]
  comets: Comet[]
  planet: { figure: SceneFigure; radius: number; tilt: number }
  moon: { radius: number; speed: number; start: number }
  previous?: number
}

export const saturn: TabScene<Saturn> = {
  build(width, height, seed) {
    const random = createSceneRandom(seed)
    const stars = buildStars(width, height, random, {
      area: 14000,
      least: 36,
      most: 70,
      radius: [0.6, 2.2],
      speed: (random) => 0.22 + 0.45 * random(),
    })
    const nebulae = Array.from({ length: 2 }, () => ({
      ...buildNebula(width, height, random, {
        x: [0.25, 0.5],
        y: [0.2, 0.55],
        radius: [0.35, 0.2],
      }),
      hue: random() < 0.5 ? 0 : 1,
    }))
    const radius = Math.max(26, 0.11 * Math.min(width, height))
    const x = width * (0.6 + 0.14 * random())
    const y = 90 + (height - 90) * (0.42 + 0.18 * random())
    return {
      nebulae,
      stars,
      planet: { figure: figureAt(x, y, "escape"), radius, tilt: -0.42 - 0.12 * random() },
      comets: buildComets(width, height, random, 2),
      moon: {
        radius: Math.max(3, 0.16 * radius),
        speed: 0.16 + 0.12 * random(),
        start: 2 * Math.PI * random(),
      },
    }
  },

  draw(pen, state, t, width, height, noise3D, pointer) {
    const dt = passedSince(state, t)
    for (const nebula of state.nebulae) {
      const drift = 14 * noise3D(0.001 * nebula.x, 0.001 * nebula.y, 0.02 * t)
      drawNebula(pen, nebula, 0.07, drift)
    }
    for (const star of state.stars) {
      const drift = 3 * noise3D(0.01 * star.x, 0.01 * star.y, 0.04 * t)
      drawGlowingStar(pen, star, t, drift, pointer)
    }
    stepComets(state.comets, dt, width, height)
    drawComets(pen, state.comets, getActiveTheme().secondary)
    moveFigure(state.planet.figure, pointer, t)
    drawPlanet(pen, state.planet)
    drawMoon(pen, state, t)
  },
}

function drawGlowingStar(pen: Pen, star: Star, t: number, drift: number, pointer: ScenePointer) {
  pushByPointer(star, pointer, 90, 6)
  const light = 0.35 + 0.5 * (0.5 + 0.5 * Math.sin(t * star.speed + star.phase))
  const [x, y] = [star.x + drift + star.ox, star.y + star.oy]
  disc(pen, x, y, 3.2 * star.radius, hueStroke(star.hue, 0.14 * light))
  disc(pen, x, y, star.radius, hueStroke(star.hue, 0.6 * light))
}

function drawPlanet(pen: Pen, { figure, radius, tilt }: Saturn["planet"]) {
  at(pen, figure.currentX, figure.currentY, tilt, () => {
    drawRings(pen, radius, Math.PI, 2 * Math.PI)
    const light = pen.createRadialGradient(
      -0.3 * radius,
      -0.3 * radius,
      0.15 * radius,
      0,
      0,
      radius,
    )
    light.addColorStop(0, scenePalette.secondaryStroke(0.6))
    light.addColorStop(0.6, scenePalette.primaryStroke(0.4))
    light.addColorStop(1, scenePalette.primaryStroke(0.12))
    pen.fillStyle = light
    withGlow(pen, scenePalette.secondaryStroke(0.5), 18, () => disc(pen, 0, 0, radius))
    drawRings(pen, radius, 0, Math.PI)
  })
}

function drawRings(pen: Pen, radius: number, from: number, to: number) {
  for (const { scale, alpha, width } of RINGS) {
    const reach = 2.05 * radius * scale
    ink(pen, scenePalette.secondaryStroke(alpha), width)
    pen.beginPath()
    pen.ellipse(0, 0, reach, 0.34 * reach, 0, from, to)
    pen.stroke()
  }
}

function drawMoon(pen: Pen, { planet, moon }: Saturn, t: number) {
  const angle = t * moon.speed + moon.start
  const reach = 2.5 * planet.radius
  const x = planet.figure.currentX + Math.cos(angle) * reach
  const y = planet.figure.currentY + Math.sin(angle) * reach * 0.5
  withGlow(pen, scenePalette.secondaryStroke(0.5), 8, () =>
    disc(pen, x, y, moon.radius, scenePalette.secondaryStroke(0.6)),
  )
}
