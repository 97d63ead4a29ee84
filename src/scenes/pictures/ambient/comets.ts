import { disc, line, type Pen } from "@/scenes/pen"
import type { SceneRandom } from "../model/random"
import { type Rgb, rgba } from "../model/themes"

export interface Comet {
  x: number
  y: number
  vx: number
  vy: number
  len: number
  alpha: number
}

function makeComet(width: number, height: number, random: SceneRandom): Comet {
  const fromLeft = random() < 0.5
  const speed = 26 + 44 * random()
  return {
    x: fromLeft ? -50 : width + 50,
    y: 100 + random() * Math.max(40, height - 160),
    vx: fromLeft ? speed : -speed,
    vy: (random() - 0.5) * 20,
    len: 38 + 52 * random(),
    alpha: 0.18 + 0.24 * random(),
  }
}

export function buildComets(
  width: number,
  height: number,
  random: SceneRandom,
  count: number,
): Comet[] {
  return Array.from({ length: count }, () => ({
    ...makeComet(width, height, random),
    x: random() * width,
  }))
}

/** A comet that has left the picture is replaced by a new one. */
export function stepComets(comets: Comet[], dt: number, width: number, height: number): void {
  comets.forEach((comet, index) => {
    comet.x += comet.vx * dt
    comet.y += comet.vy * dt
    const isGone = comet.x < -90 || comet.x > width + 90 || comet.y < 50 || comet.y > height + 90
    if (isGone) comets[index] = makeComet(width, height, Math.random)
  })
}

export function drawComets(pen: Pen, comets: Comet[], color: Rgb): void {
  for (const { x, y, vx, vy, len, alpha } of comets) {
    const speed = Math.hypot(vx, vy)
    const [tailX, tailY] = [x - (vx / speed) * len, y - (vy / speed) * len]
    const tail = pen.createLinearGradient(x, y, tailX, tailY)
    tail.addColorStop(0, rgba(color, alpha))
    tail.addColorStop(1, rgba(color, 0))
    pen.lineWidth = 2
    pen.strokeStyle = tail
    line(pen, x, y, tailX, tailY)
    disc(pen, x, y, 1.8, rgba(color, alpha))
  }
}
