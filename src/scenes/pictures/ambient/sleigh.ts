import { disc, ink, line, oval, type Pen } from "@/scenes/pen"
import type { SceneRandom } from "../model/random"
import { scenePalette } from "../palette"
import { brown, gold, redNose, white } from "./christmasColors"

export interface Sleigh {
  x: number
  y: number
  direction: 1 | -1
  speed: number
  size: number
}

export function buildSleigh(width: number, random: SceneRandom): Sleigh {
  return {
    x: random() * width,
    y: 108 + 50 * random(),
    direction: random() < 0.5 ? 1 : -1,
    speed: 16 + 14 * random(),
    size: 20 + 10 * random(),
  }
}

export function flySleigh(sleigh: Sleigh, dt: number, width: number): void {
  const beyond = 4 * sleigh.size
  sleigh.x += sleigh.direction * sleigh.speed * dt
  if (sleigh.direction === 1 && sleigh.x > width + beyond) sleigh.x = -beyond
  if (sleigh.direction === -1 && sleigh.x < -beyond) sleigh.x = width + beyond
}

export function drawSleigh(pen: Pen, { x, y, direction, size }: Sleigh, t: number): void {
  pen.save()
  pen.translate(x, y + 3 * Math.sin(0.6 * t))
  pen.scale(direction * size, size)
  ink(pen, brown(0.5), 0.05)
  pen.beginPath()
  pen.moveTo(0.5, -0.15)
  pen.quadraticCurveTo(1.6, 0.02, 2.9, -0.2)
  pen.stroke()
  for (const [k, ahead] of [1.2, 1.9, 2.6].entries()) {
    drawReindeer(pen, ahead, 0.03 * Math.sin(3 * t + k), 4 * t + 2 * k, k === 2)
  }
  drawBody(pen)
  drawRider(pen)
  pen.restore()
}

function drawReindeer(pen: Pen, x: number, lift: number, step: number, leads: boolean) {
  const y = -0.1 + lift
  const swing = 0.08 * Math.sin(step)
  ink(pen, brown(0.75), 0.05)
  line(pen, x - 0.18, y + 0.08, x - 0.24 - swing, y + 0.36)
  line(pen, x - 0.12, y + 0.08, x - 0.1 + swing, y + 0.36)
  line(pen, x + 0.14, y + 0.08, x + 0.12 - swing, y + 0.36)
  line(pen, x + 0.19, y + 0.06, x + 0.28 + swing, y + 0.33)
  oval(pen, x, y, 0.26, 0.12, brown(0.75))
  ink(pen, brown(0.75), 0.1)
  line(pen, x + 0.2, y - 0.04, x + 0.3, y - 0.24)
  oval(pen, x + 0.36, y - 0.28, 0.11, 0.065, brown(0.8))
  ink(pen, brown(0.75), 0.03)
  pen.beginPath()
  pen.moveTo(x + 0.3, y - 0.32)
  pen.quadraticCurveTo(x + 0.2, y - 0.42, x + 0.24, y - 0.56)
  pen.moveTo(x + 0.23, y - 0.44)
  pen.lineTo(x + 0.14, y - 0.5)
  pen.moveTo(x + 0.33, y - 0.33)
  pen.quadraticCurveTo(x + 0.34, y - 0.46, x + 0.42, y - 0.53)
  pen.stroke()
  if (leads) disc(pen, x + 0.47, y - 0.27, 0.045, redNose(1))
}

function drawBody(pen: Pen) {
  pen.beginPath()
  pen.moveTo(-0.62, -0.42)
  pen.quadraticCurveTo(-0.5, -0.14, -0.2, -0.16)
  pen.lineTo(0.2, -0.16)
  pen.quadraticCurveTo(0.48, -0.16, 0.5, -0.42)
  pen.quadraticCurveTo(0.62, 0.16, 0.24, 0.16)
  pen.lineTo(-0.36, 0.16)
  pen.quadraticCurveTo(-0.62, 0.1, -0.62, -0.42)
  pen.fillStyle = scenePalette.primaryStroke(0.55)
  pen.fill()
  ink(pen, scenePalette.primaryStroke(0.85), 0.06)
  pen.stroke()
  ink(pen, gold(0.85), 0.05)
  line(pen, -0.3, 0.17, -0.3, 0.3)
  line(pen, 0.2, 0.17, 0.2, 0.3)
  pen.beginPath()
  pen.moveTo(-0.6, 0.3)
  pen.lineTo(0.48, 0.3)
  pen.bezierCurveTo(0.82, 0.3, 0.82, 0, 0.64, 0.04)
  pen.stroke()
}

function drawRider(pen: Pen) {
  oval(pen, -0.08, -0.26, 0.2, 0.2, scenePalette.primaryStroke(0.8))
  disc(pen, -0.04, -0.5, 0.14, white(0.95))
  pen.fillStyle = scenePalette.primaryStroke(0.9)
  pen.beginPath()
  pen.moveTo(0.1, -0.56)
  pen.lineTo(-0.18, -0.56)
  pen.quadraticCurveTo(-0.16, -0.8, -0.34, -0.8)
  pen.quadraticCurveTo(-0.04, -0.92, 0.1, -0.56)
  pen.fill()
  disc(pen, -0.35, -0.78, 0.055, white(1))
}
