/*
 * Paints one frame of the splash onto a 2D canvas. The nodes are moved first, then links, pointer
 * rays and the nodes themselves are drawn, so that later layers cover earlier ones. Places are
 * fractions of the canvas and become pixels only here, by multiplying with the frame's width and
 * height. The node array carries the state from one call to the next: moving changes it in place,
 * and the drawing reads the places and glow it leaves.
 */
import {
  aspectOf,
  moveSplashNodes,
  type Rgb,
  SPLASH_LIVE_COLOR,
  SPLASH_PALETTE,
  type SplashFrame,
  type SplashNode,
  splashPaletteAt,
} from "./model/splashNodes"

type Context = CanvasRenderingContext2D

const rgba = ([r, g, b]: Rgb, alpha: number) => `rgba(${r},${g},${b},${alpha})`

export function drawSplashFrame(context: Context, nodes: SplashNode[], frame: SplashFrame): void {
  context.clearRect(0, 0, frame.w, frame.h)
  // With reduced motion the nodes keep their place and glow, the pointer is left out and the
  // twinkle stands at its middle value.
  if (!frame.prefersReduced) moveSplashNodes(nodes, frame)
  drawLinks(context, nodes, frame)
  if (!frame.prefersReduced && frame.ptr.energy > 0.02) drawPointer(context, nodes, frame)
  for (const node of nodes) drawNode(context, node, frame)
}

function drawLinks(context: Context, nodes: SplashNode[], frame: SplashFrame) {
  const { w, h, energy } = frame
  const aspect = aspectOf(frame)
  nodes.forEach((a, index) => {
    // Starting behind the current node takes each pair once and never links a node to itself.
    for (const b of nodes.slice(index + 1)) {
      // Scaling x by the aspect measures both directions in canvas heights, so the reach of 0.2 is
      // round on a wide canvas too.
      const distance = Math.hypot((a.x - b.x) * aspect, a.y - b.y)
      if (distance > 0.2) continue
      const closeness = 1 - distance / 0.2
      const glow = Math.max(a.glow, b.glow)
      // Halfway through the reach, closeness is 0.5. Without glow that gives 0.035 at energy 1,
      // which is drawn, and 0.01 at energy 0, which the next check skips as too faint.
      const alpha = (0.04 + 0.1 * energy) * closeness ** 2 + 0.5 * glow * closeness
      if (alpha < 0.012) continue
      context.strokeStyle = rgba(splashPaletteAt((a.hue + b.hue) / 2), Math.min(0.6, alpha))
      context.lineWidth = 0.6 + 1.2 * glow
      line(context, a.x * w, a.y * h, b.x * w, b.y * h)
    }
  })
}

function drawPointer(context: Context, nodes: SplashNode[], { w, h, ptr }: SplashFrame) {
  const x = ptr.x * w
  const y = ptr.y * h
  for (const node of nodes) {
    if (node.glow < 0.04) continue
    context.strokeStyle = rgba(splashPaletteAt(node.hue), Math.min(0.5, 0.7 * node.glow))
    context.lineWidth = 0.6 + node.glow
    line(context, x, y, node.x * w, node.y * h)
  }
  const radius = Math.min(w, h) * 0.16 * (0.6 + 0.6 * ptr.energy)
  const halo = context.createRadialGradient(x, y, 0, x, y, radius)
  halo.addColorStop(0, rgba(SPLASH_PALETTE[0], 0.18 * ptr.energy))
  halo.addColorStop(0.5, rgba(SPLASH_PALETTE[1], 0.08 * ptr.energy))
  // The last stop has no opacity, so the halo shows no edge where the disc ends.
  halo.addColorStop(1, rgba(SPLASH_PALETTE[2], 0))
  disc(context, x, y, radius, halo)
}

function drawNode(context: Context, node: SplashNode, frame: SplashFrame) {
  const { w, h, energy, time, prefersReduced } = frame
  const x = node.x * w
  const y = node.y * h
  const twinkle = prefersReduced ? 0.5 : 0.5 + 0.5 * Math.sin((1.1 * time) / 1000 + node.phase)
  // Sizes follow the shorter side: at 620 pixels a node of depth 0 gets 1.1 and one of depth 1
  // gets 2.9.
  const size = ((0.7 + 1.8 * node.depth) * Math.min(w, h)) / 620 + 0.4
  const radius = size * (0.8 + 0.4 * twinkle) * (1 + 0.9 * node.glow)
  const color = node.live ? SPLASH_LIVE_COLOR : splashPaletteAt(node.hue)
  // This can exceed 1: depth, energy and glow of 1 give 2.52. The opacities made from it are
  // therefore capped.
  const intensity = (0.4 + 0.35 * node.depth + 0.3 * energy) * (1 + 1.4 * node.glow)

  const haloRadius = radius * (5 + 4 * node.glow)
  const halo = context.createRadialGradient(x, y, 0, x, y, haloRadius)
  halo.addColorStop(0, rgba(color, Math.min(0.4, 0.14 * intensity)))
  halo.addColorStop(1, rgba(color, 0))
  disc(context, x, y, haloRadius, halo)
  disc(context, x, y, radius, rgba(color, Math.min(1, 0.5 + 0.5 * intensity)))
  if (node.glow > 0.25) {
    const highlight = rgba([255, 248, 244], Math.min(0.9, node.glow))
    disc(context, x, y, Math.max(0.5, 0.4 * radius), highlight)
  }
}

function line(context: Context, x1: number, y1: number, x2: number, y2: number) {
  context.beginPath()
  context.moveTo(x1, y1)
  context.lineTo(x2, y2)
  context.stroke()
}

function disc(context: Context, x: number, y: number, r: number, fill: string | CanvasGradient) {
  context.fillStyle = fill
  context.beginPath()
  context.arc(x, y, r, 0, 2 * Math.PI)
  context.fill()
}
