/*
 * Builds line-drawn clouds from a seed and lets them drift to the right, coming in again on the
 * left. The points are stored in picture coordinates; drawing takes the base away from them and
 * moves the pen instead. All motion comes from the time and the noise, so the clouds themselves
 * stay as they were built.
 */
import { ink, type Pen, type Point } from "@/scenes/pen"
import { createSceneRandom } from "../model/random"
import { scenePalette } from "../palette"
import type { Noise3D } from "../scene"

export interface Cloud {
  baseX: number
  baseY: number
  speed: number
  points: Point[]
}

export function buildClouds(width: number, height: number, count: number, seed: number): Cloud[] {
  const random = createSceneRandom(seed + 777)
  return Array.from({ length: count }, () => {
    const baseX = random() * width
    const baseY = 100 + random() * (height - 200)
    const size = 60 + 60 * random()
    const speed = 8 + 12 * random()
    const bumps = 6 + Math.floor(3 * random())
    // The last point has the same angle as the first but its own random reach. Drawing leaves it
    // out.
    const points = Array.from({ length: bumps + 1 }, (_, index): Point => {
      const angle = (2 * Math.PI * index) / bumps
      const isFull = angle > 0.3 * Math.PI && angle < 1.7 * Math.PI
      const reach = isFull ? 0.4 + 0.25 * random() : 0.25 + 0.1 * random()
      const radius = size * reach + 0.08 * size * random()
      return [
        baseX + Math.cos(angle) * radius + (random() - 0.5) * 0.05 * size,
        baseY - Math.sin(angle) * radius * 0.7 + (random() - 0.5) * 0.05 * size,
      ]
    })
    return { baseX, baseY, speed, points }
  })
}

export function drawClouds(
  pen: Pen,
  clouds: Cloud[],
  t: number,
  width: number,
  _height: number,
  noise3D: Noise3D,
): void {
  for (const cloud of clouds) {
    const { baseX, baseY, speed } = cloud
    // Wraps over the width plus 200, so a cloud runs from -100 to 100 past the right edge and
    // jumps back there. With a width of 1000, a base of 500 and a speed of 10, it is at 0 after 80
    // seconds: 1300 % 1200 - 100.
    const drift = ((baseX + t * speed) % (width + 200)) - 100
    pen.save()
    pen.translate(
      drift + 14 * noise3D(0.002 * baseX, 0.002 * baseY, 0.12 * t),
      baseY + 9 * noise3D(0.002 * baseX + 100, 0.002 * baseY, 0.08 * t),
    )
    drawCloud(pen, cloud)
    pen.restore()
  }
}

/** Round on top, where every stretch between two points swells into a puff, and calm below. */
function drawCloud(pen: Pen, { baseX, baseY, points }: Cloud) {
  const around = points.map(([x, y]): Point => [x - baseX, y - baseY])
  // With 6 bumps there are 7 points: 0 to 3 go over the top from right to left, 4 and 5 lie below.
  const half = Math.floor((around.length - 1) / 2)
  const [top, below] = [around.slice(0, half + 1), around.slice(half + 1, -1)]
  const [start, end] = [top[0], top.at(-1)]
  if (!start || !end || below.length === 0) return
  const depth = below.reduce((sum, [, y]) => sum + y, 0) / below.length

  ink(pen, scenePalette.primaryStroke(0.35), 2.5)
  pen.beginPath()
  pen.moveTo(...start)
  for (const [index, point] of top.slice(1).entries()) puff(pen, top[index]!, point)
  // The lower points give only their mean height, which both handles share, so the base is one
  // shallow curve.
  pen.bezierCurveTo(end[0], depth, start[0], depth, ...start)
  pen.stroke()

  ink(pen, scenePalette.primaryStroke(0.22), 1.2)
  // A smaller puff inside the cloud follows the second and third top points. At least 6 bumps give
  // at least 4 top points, so both are there.
  const [from, to] = [top[1]!, top[2]!].map(([x, y]): Point => [0.6 * x, 0.6 * y + 5])
  pen.beginPath()
  pen.moveTo(...from!)
  puff(pen, from!, to!)
  pen.stroke()
}

/**
 * Both handles stand off the stretch by 0.6 of its length. From (10, 0) to (0, -10) they are (16,
 * -6) and (6, -16), up and to the right of it.
 */
function puff(pen: Pen, [fromX, fromY]: Point, [toX, toY]: Point) {
  // The points run against the clock, so outside is to their right.
  const [outX, outY] = [0.6 * (toY - fromY), -0.6 * (toX - fromX)]
  pen.bezierCurveTo(fromX - outX, fromY - outY, toX - outX, toY - outY, toX, toY)
}
