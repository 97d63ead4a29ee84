import { disc, type Pen } from "@/scenes/pen"
import type { SceneRandom } from "../model/random"
import { hueStroke } from "../palette"
import { isOver, type ScenePointer } from "../scene"

export interface Star {
  x: number
  y: number
  /** How far a held finger has pushed it. */
  ox: number
  oy: number
  radius: number
  hue: number
  speed: number
  phase: number
}

interface StarField {
  area: number
  least?: number
  most: number
  /** The smallest radius, and how much larger the largest is. */
  radius: [number, number]
  hues?: 1 | 2
  /** Twinkles per second of the clock; the same for all unless drawn for each. */
  speed: number | ((random: SceneRandom) => number)
}

export function buildStars(
  width: number,
  height: number,
  random: SceneRandom,
  { area, least = 0, most, radius, hues = 2, speed }: StarField,
): Star[] {
  const count = Math.round(Math.min(most, Math.max(least, (width * height) / area)))
  return Array.from({ length: count }, () => ({
    x: random() * width,
    y: 90 + random() * (height - 100),
    ox: 0,
    oy: 0,
    radius: radius[0] + radius[1] * random(),
    speed: typeof speed === "number" ? speed : speed(random),
    hue: hues === 1 ? 1 : random() < 0.5 ? 0 : 1,
    phase: 2 * Math.PI * random(),
  }))
}

/** Once for each drawn frame: a star near a held finger gives way and springs back. */
export function pushByPointer(
  star: Star,
  pointer: ScenePointer,
  radius: number,
  strength: number,
): void {
  if (pointer.clicking && isOver(pointer)) {
    const dx = star.x + star.ox - pointer.x
    const dy = star.y + star.oy - pointer.y
    const distance = Math.hypot(dx, dy)
    if (distance > 0.1 && distance < radius) {
      const push = ((radius - distance) / radius) * strength
      star.ox += (dx / distance) * push
      star.oy += (dy / distance) * push
    }
  }
  star.ox *= 0.88
  star.oy *= 0.88
}

interface Twinkle {
  /** Lowest brightness, the span above it, and what the whole is multiplied by. */
  light: [least: number, span: number, share: number]
  push: [radius: number, strength: number]
}

export function drawStars(
  pen: Pen,
  stars: Star[],
  t: number,
  pointer: ScenePointer,
  { light: [least, span, share], push }: Twinkle,
): void {
  for (const star of stars) {
    pushByPointer(star, pointer, ...push)
    const glow = least + span * (0.5 + 0.5 * Math.sin(t * star.speed + star.phase))
    disc(pen, star.x + star.ox, star.y + star.oy, star.radius, hueStroke(star.hue, glow * share))
  }
}
