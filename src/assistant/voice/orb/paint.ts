import type { OrbLink, OrbNode } from "./model/sphere"

export interface OrbFrame {
  /** From the back to the front. */
  nodes: OrbNode[]
  links: OrbLink[]
  width: number
  height: number
  hue: number
  saturation: number
  glow: number
  energy: number
  /** So small that it is a blur when it is drawn at full size. */
  blur: CanvasRenderingContext2D
}

/** Degrees of colour from one end of the sphere to its middle. */
const ORB_HUE_SPREAD = 42
const FULL_TURN = 2 * Math.PI

const hsla = (hue: number, saturation: number, lightness: number, alpha: number) =>
  `hsla(${((hue % 360) + 360) % 360},${saturation}%,${lightness}%,${alpha})`

export function paintOrbFrame(context: CanvasRenderingContext2D, frame: OrbFrame) {
  const { width, height, blur } = frame
  // The frame before fades only partly, which leaves trails of light.
  context.globalCompositeOperation = "destination-out"
  context.fillStyle = "rgba(0,0,0,0.3)"
  context.fillRect(0, 0, width, height)

  context.globalCompositeOperation = "lighter"
  paintOrbLinks(context, frame)
  paintOrbHalos(context, frame)
  paintOrbCores(context, frame)

  blur.clearRect(0, 0, width, height)
  paintOrbCores(blur, frame)
  // Enlarging blurs by itself. A filter would look the same and take most of a frame.
  context.globalAlpha = 0.6
  context.drawImage(blur.canvas, 0, 0, width, height)
  context.globalAlpha = 1
  context.globalCompositeOperation = "source-over"
}

function paintOrbLinks(context: CanvasRenderingContext2D, frame: OrbFrame) {
  const { links, hue, saturation, glow, energy } = frame
  for (const [one, other] of links) {
    const depth = (one.depth + other.depth) / 2
    const light = (one.glow + other.glow) / 2
    const alpha = (0.018 + 0.07 * depth) * glow * (0.6 + 0.4 * energy) + 0.12 * light
    if (alpha < 0.01) continue
    const tint = hue + (ORB_HUE_SPREAD * (one.gradient + other.gradient)) / 2
    context.strokeStyle = hsla(tint, saturation, 60 + 16 * light, Math.min(alpha, 0.5))
    context.lineWidth = (0.35 + 0.55 * depth) * one.scale
    context.beginPath()
    context.moveTo(one.x, one.y)
    context.lineTo(other.x, other.y)
    context.stroke()
  }
}

function paintOrbHalos(context: CanvasRenderingContext2D, frame: OrbFrame) {
  const { nodes, hue, saturation, glow, energy } = frame
  for (const { x, y, depth, glow: light, size, scale, gradient } of nodes) {
    if (depth < 0.3 && light < 0.18) continue
    const radius = (1.5 + 2.4 * depth) * (1 + 0.25 * energy + 0.5 * light) * size * scale
    const lightness = Math.min(48 + 24 * depth + 16 * light, 80)
    const alpha = Math.min((0.05 + 0.1 * depth + 0.22 * light) * glow, 0.5)
    const tint = hue + ORB_HUE_SPREAD * gradient
    const halo = context.createRadialGradient(x, y, 0, x, y, radius)
    halo.addColorStop(0, hsla(tint, saturation, lightness, alpha))
    halo.addColorStop(1, hsla(tint, saturation, lightness, 0))
    context.fillStyle = halo
    fillDisc(context, x, y, radius)
  }
}

function paintOrbCores(context: CanvasRenderingContext2D, frame: OrbFrame) {
  const { nodes, hue, saturation, energy } = frame
  for (const { x, y, depth, glow, size, scale, gradient } of nodes) {
    context.fillStyle = hsla(
      hue + ORB_HUE_SPREAD * gradient,
      saturation - 8,
      Math.min(52 + 26 * depth + 14 * glow, 86),
      Math.min(0.3 + 0.45 * depth + 0.2 * glow, 0.9),
    )
    const radius = (0.5 + 1.05 * depth) * (1 + 0.2 * energy + 0.4 * glow) * size * scale
    fillDisc(context, x, y, radius)
  }
}

function fillDisc(context: CanvasRenderingContext2D, x: number, y: number, radius: number) {
  context.beginPath()
  context.arc(x, y, radius, 0, FULL_TURN)
  context.fill()
}
