/*
 * Builds a small flock from a seed and draws it flying to the right as one stroked path. Its place
 * follows from the time alone, so drawing changes nothing in the flock and may skip frames freely.
 */
import { ink, type Pen } from "@/scenes/pen"
import { createSceneRandom } from "../model/random"
import { scenePalette } from "../palette"
import type { Noise3D } from "../scene"

export interface BirdFlock {
  startX: number
  startY: number
  speed: number
  birds: { dx: number; dy: number; wingPhase: number }[]
}

export function buildBirdFlock(_width: number, height: number, seed: number): BirdFlock {
  const random = createSceneRandom(seed + 333)
  const count = 3 + Math.floor(5 * random())
  const birds = Array.from({ length: count }, (_, index) => {
    // Bird 0 leads and the others follow in pairs: birds 1 and 2 are in row 1 at -18 and 18, bird
    // 3 is in row 2 at -36.
    const row = Math.ceil(index / 2)
    return {
      dx: (index % 2 === 0 ? 18 : -18) * row,
      dy: 10 * row,
      wingPhase: index === 0 ? 0 : 2 * Math.PI * random(),
    }
  })
  return { startX: -80, startY: 120 + random() * 0.3 * height, speed: 30 + 20 * random(), birds }
}

/** The flock crosses once, soon after the page was opened. */
export function drawBirdFlock(
  pen: Pen,
  flock: BirdFlock,
  t: number,
  width: number,
  noise3D: Noise3D,
): void {
  const x = flock.startX + t * flock.speed
  // The wider margin on the right lets the birds behind the leader leave the picture before
  // drawing stops.
  if (x < -100 || x > width + 200) return
  const y = flock.startY + 12 * noise3D(0.5, 0.5, 0.3 * t)
  ink(pen, scenePalette.primaryStroke(0.3), 1.5)
  pen.beginPath()
  for (const { dx, dy, wingPhase } of flock.birds) {
    // Only the wing tips rise and sink, by up to 3.2 pixels; the middle of each bird stays in
    // place.
    const lift = 8 * 0.4 * Math.sin(4 * t + wingPhase)
    pen.moveTo(x + dx - 8, y + dy - lift)
    pen.quadraticCurveTo(x + dx - 4, y + dy - lift - 3, x + dx, y + dy)
    pen.quadraticCurveTo(x + dx + 4, y + dy - lift - 3, x + dx + 8, y + dy - lift)
  }
  pen.stroke()
}
