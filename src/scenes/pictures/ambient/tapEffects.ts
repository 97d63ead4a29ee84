/*
 * Plays a short effect at a given point: a growing ring, a single streak or a burst of sparks.
 * Making one fixes its life and its particles, stepping ages and moves them, and drawing fades
 * them by the share of life that is left. The caller has to keep the list that stepping returns,
 * because ended effects are dropped only from there.
 */
import { circle, disc, ink, line, type Pen } from "@/scenes/pen"
import type { SceneRandom } from "../model/random"
import { type Rgb, rgba } from "../model/themes"

export interface TapEffect {
  type: "ripple" | "shooting-star" | "firework"
  x: number
  y: number
  age: number
  life: number
  particles: { x: number; y: number; vx: number; vy: number }[]
}

const LIFE = { ripple: 0.7, "shooting-star": 0.9, firework: 1.1 }
const GRAVITY = 120
const TRAIL = 0.06

export function makeTapEffect(
  x: number,
  y: number,
  type: TapEffect["type"],
  random: SceneRandom = Math.random,
): TapEffect {
  const fly = (angle: number, speed: number) => ({
    x,
    y,
    vx: speed * Math.cos(angle),
    vy: speed * Math.sin(angle),
  })
  // These are functions so that only the chosen type is made and takes random numbers.
  const particles = {
    ripple: () => [],
    "shooting-star": () => [fly(-Math.PI / 4 + (random() - 0.5) * 0.5, 220)],
    firework: () =>
      Array.from({ length: 18 }, (_, k) => fly((2 * Math.PI * k) / 18, 60 + 80 * random())),
  }[type]()
  return { type, x, y, age: 0, life: LIFE[type], particles }
}

/** Gives those that are still to be seen. */
export function stepTapEffects(effects: TapEffect[], dt: number): TapEffect[] {
  for (const effect of effects) {
    effect.age += dt
    for (const particle of effect.particles) {
      particle.x += particle.vx * dt
      particle.y += particle.vy * dt
      // Speed is in pixels a second, so a spark gains 120 downwards each second; the streak flies
      // straight.
      if (effect.type === "firework") particle.vy += GRAVITY * dt
    }
  }
  return effects.filter(({ age, life }) => age < life)
}

export function drawTapEffects(pen: Pen, effects: TapEffect[], color: Rgb): void {
  for (const { type, x, y, age, life, particles } of effects) {
    // Runs from 1 down towards 0, so the ring grows from 6 to nearly 52 pixels.
    const left = 1 - age / life
    if (type === "ripple") {
      ink(pen, rgba(color, 0.6 * left), 2)
      circle(pen, x, y, 6 + 46 * (1 - left))
    }
    for (const particle of particles) {
      if (type === "shooting-star") {
        ink(pen, rgba(color, 0.5 * left), 2)
        // The tail reaches back to where the particle was 0.06 seconds ago: 13.2 pixels at a speed
        // of 220.
        const [backX, backY] = [particle.vx * TRAIL, particle.vy * TRAIL]
        line(pen, particle.x, particle.y, particle.x - backX, particle.y - backY)
      }
      disc(pen, particle.x, particle.y, 2.2, rgba(color, 0.85 * left))
    }
  }
}
