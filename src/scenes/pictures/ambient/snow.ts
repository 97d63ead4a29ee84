/*
 * Keeps snow falling as a plain array of flakes that the caller holds between frames. Building
 * draws each flake's place, size and speeds from the caller's generator, stepping changes the
 * flakes in place by the seconds passed, and drawing only reads them.
 */
import { disc, ink, type Pen } from "@/scenes/pen"
import type { SceneRandom } from "../model/random"
import { type Rgb, rgba } from "../model/themes"

export const SNOW_WHITE: Rgb = [245, 248, 255]

export interface Snowflake {
  x: number
  y: number
  r: number
  vy: number
  vx: number
  phase: number
}

export function buildSnowflakes(
  width: number,
  height: number,
  random: SceneRandom,
  count: number,
): Snowflake[] {
  return Array.from({ length: count }, () => ({
    x: random() * width,
    y: 80 + random() * (height - 80),
    r: 1 + 2.4 * random(),
    vy: 14 + 26 * random(),
    vx: (random() - 0.5) * 8,
    phase: 2 * Math.PI * random(),
  }))
}

export function stepSnowflakes(
  flakes: Snowflake[],
  dt: number,
  t: number,
  width: number,
  height: number,
): void {
  for (const flake of flakes) {
    flake.y += flake.vy * dt
    flake.x += (flake.vx + 6 * Math.sin(0.5 * t + flake.phase)) * dt
    if (flake.y > height + 4) {
      // A flake that has left the bottom starts again a little above 80, the highest place at
      // building, and at a new x so that it doesn't fall down the same column.
      flake.y = 76
      flake.x = Math.random() * width
    } else if (flake.x < -6) flake.x = width + 4
    else if (flake.x > width + 6) flake.x = -4
  }
}

export function drawSnowflakes(pen: Pen, flakes: Snowflake[], color: Rgb): void {
  // White on a light page would be nothing: a thin cool edge shows each flake there.
  ink(pen, "rgba(110,140,175,0.45)", 0.8)
  for (const { x, y, r, phase } of flakes) {
    // The phase never changes, so each flake keeps one opacity between 0.55 and 0.9.
    disc(pen, x, y, r, rgba(color, 0.55 + 0.35 * (0.5 + 0.5 * Math.sin(phase))))
    pen.stroke()
  }
}
