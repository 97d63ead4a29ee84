import { at, disc, ink, oval, type Pen } from "@/scenes/pen"
import { createSceneRandom } from "../model/random"
import { getActiveTheme, scenePalette } from "../palette"
import { isOver, passedSince, type ScenePointer, type TabScene } from "../scene"
import { buildComets, type Comet, drawComets, stepComets } from "./comets"
import { withGlow } from "./glow"
import { buildStars, drawStars, type Star } from "./stars"

interface Saucer {
  direction: 1 | -1
  x: number
  restY: number
  speed: number
  size: number
  bobPhase: number
  bobSpeed: number
}

interface Ships {
  stars: Star[]
  comets: Comet[]
  saucers: Saucer[]
  previous?: number
}

export const ships: TabScene<Ships> = {
  build(width, height, seed) {
    const random = createSceneRandom(seed)
    const stars = buildStars(width, height, random, {
      area: 16000,
      most: 60,
      radius: [0.6, 2],
      speed: 0.45,
    })
    const saucers = Array.from(
      { length: 2 + Math.floor(2 * random()) },
      (): Saucer => ({
        direction: random() < 0.5 ? 1 : -1,
        x: random() * width,
        restY: 90 + (0.1 + 0.7 * random()) * (height - 90),
        speed: 13 + 15 * random(),
        size: 22 + 16 * random(),
        bobPhase: 2 * Math.PI * random(),
        bobSpeed: 0.3 + 0.3 * random(),
      }),
    )
    return { stars, saucers, comets: buildComets(width, height, random, 2) }
  },

  draw(pen, state, t, width, height, _noise3D, pointer) {
    const dt = passedSince(state, t)
    drawStars(pen, state.stars, t, pointer, { light: [0.35, 0.45, 0.55], push: [90, 6] })
    stepComets(state.comets, dt, width, height)
    drawComets(pen, state.comets, getActiveTheme().secondary)
    for (const saucer of state.saucers) {
      fly(saucer, dt, width, height, pointer)
      const y = saucer.restY + 8 * Math.sin(t * saucer.bobSpeed + saucer.bobPhase)
      at(pen, saucer.x, y, 0, () => drawSaucer(pen, saucer, t))
    }
  },
}

/** A finger held near a saucer steers it. */
function fly(saucer: Saucer, dt: number, width: number, height: number, pointer: ScenePointer) {
  saucer.x += saucer.direction * saucer.speed * dt
  const isNear = Math.hypot(saucer.x - pointer.x, saucer.restY - pointer.y) <= 240
  if (pointer.clicking && isOver(pointer) && isNear) {
    saucer.restY += (pointer.y - saucer.restY) * Math.min(1, 2.5 * dt)
  }
  const hasLeft = saucer.direction === 1 ? saucer.x > width + 70 : saucer.x < -70
  if (!hasLeft) return
  saucer.x = saucer.direction === 1 ? -70 : width + 70
  saucer.restY = 90 + Math.random() * (height - 130)
}

function drawSaucer(pen: Pen, { size: s, x }: Saucer, t: number) {
  withGlow(pen, scenePalette.secondaryStroke(0.5), 14, () =>
    oval(pen, 0, 0, s, 0.34 * s, scenePalette.primaryStroke(0.5)),
  )
  ink(pen, scenePalette.primaryStroke(0.7), 1.5)
  pen.stroke()
  pen.fillStyle = scenePalette.secondaryStroke(0.4)
  pen.beginPath()
  pen.ellipse(0, -0.16 * s, 0.5 * s, 0.4 * s, 0, Math.PI, 2 * Math.PI)
  pen.fill()
  pen.stroke()
  for (let k = 0; k < 5; k++) {
    const light = 0.25 + 0.45 * (0.5 + 0.5 * Math.sin(1.8 * t + k + 0.01 * x))
    disc(pen, (0.32 * k - 0.64) * s, 0.2 * s, 0.07 * s, scenePalette.secondaryStroke(light))
  }
}
