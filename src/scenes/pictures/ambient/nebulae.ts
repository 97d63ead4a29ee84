import { disc, type Pen } from "@/scenes/pen"
import type { SceneRandom } from "../model/random"
import { hueStroke } from "../palette"

export interface Nebula {
  x: number
  y: number
  radius: number
  hue: number
}

interface NebulaPlace {
  x: [number, number]
  y: [number, number]
  radius: [number, number]
}

export function buildNebula(
  width: number,
  height: number,
  random: SceneRandom,
  place: NebulaPlace,
): Nebula {
  const within = ([least, span]: [number, number]) => least + span * random()
  return {
    x: within(place.x) * width,
    y: 90 + within(place.y) * (height - 90),
    radius: Math.min(width, height) * within(place.radius),
    hue: 0,
  }
}

export function drawNebula(pen: Pen, { x, y, radius, hue }: Nebula, alpha: number, drift = 0) {
  const glow = pen.createRadialGradient(x + drift, y, 0, x + drift, y, radius)
  glow.addColorStop(0, hueStroke(hue, alpha))
  glow.addColorStop(1, hueStroke(hue, 0))
  pen.fillStyle = glow
  disc(pen, x + drift, y, radius)
}
