/**
 * Models the splash's nodes without touching a canvas: it lays them out, moves them, picks their
 * colours and works out where a sweeping pointer stands. Places are fractions of the canvas, and
 * its size matters only through the aspect ratio. Moving changes the nodes in place, so the place
 * and glow left by one frame are the start of the next. The pointer's energy scales how strongly
 * it lights and pulls the nodes.
 */
export type Rgb = readonly [number, number, number]

export const SPLASH_PALETTE: readonly [Rgb, Rgb, Rgb] = [
  [255, 138, 76],
  [250, 90, 77],
  [242, 58, 87],
]
export const SPLASH_LIVE_COLOR: Rgb = [16, 185, 129]

const GOLDEN_ANGLE = 2.39996323

export type SplashNode = {
  /** Fractions of the canvas; slightly outside before they wrap around. */
  x: number
  y: number
  depth: number
  hue: number
  phase: number
  live: boolean
  glow: number
}

export type SplashPointer = { x: number; y: number; energy: number }

export type SplashFrame = {
  w: number
  h: number
  ptr: SplashPointer
  energy: number
  dt: number
  time: number
  prefersReduced: boolean
}

export function createSplashNodes(density = 1): SplashNode[] {
  // A low density still gives 14 nodes: 58 * 0.1 rounds to 6 and is raised.
  const count = Math.max(14, Math.round(58 * density))
  return Array.from({ length: count }, (_, i) => {
    const angle = i * GOLDEN_ANGLE
    // The square root spreads the nodes evenly over the area; a plain fraction would crowd them at
    // the centre.
    const radius = Math.sqrt((i + 0.5) / count)
    return {
      x: 0.5 + 0.62 * radius * Math.cos(angle),
      y: 0.5 + 0.52 * radius * Math.sin(angle),
      depth: (i % 5) / 4,
      hue: (Math.cos(angle) + 1) / 2,
      phase: angle,
      live: i % 17 === 3,
      glow: 0,
    }
  })
}

export function splashPaletteAt(t: number): Rgb {
  const place = Math.min(1, Math.max(0, t)) * 2
  // Capped at 1 so that a `t` of 1 ends on the last colour instead of reading past the palette. A
  // `t` of 0.25 gives place 0.5 and stop 0, halfway between the first two colours: [253, 114, 77].
  const stop = Math.min(1, Math.floor(place))
  const from = SPLASH_PALETTE[stop]!
  const to = SPLASH_PALETTE[stop + 1]!
  const mix = (channel: 0 | 1 | 2) =>
    Math.round(from[channel] + (to[channel] - from[channel]) * (place - stop))
  return [mix(0), mix(1), mix(2)]
}

/**
 * The lower bounds keep a canvas without width or height from causing a division by zero.
 */
export const aspectOf = ({ w, h }: { w: number; h: number }) =>
  Math.max(w, 0.0001) / Math.max(h, 0.0001)

/** Lets the nodes drift, drawn to the pointer and lit up near it. */
export function moveSplashNodes(nodes: SplashNode[], frame: SplashFrame): void {
  const { ptr, energy, dt } = frame
  const aspect = aspectOf(frame)
  const seconds = frame.time / 1000
  for (const node of nodes) {
    const flow =
      Math.sin(6.2 * node.y + 0.18 * seconds) +
      Math.cos(5.1 * node.x - 0.14 * seconds) +
      Math.sin(3.3 * (node.x + node.y) + 0.09 * seconds)
    const step = (0.012 + 0.018 * node.depth) * (0.4 + energy) * 0.0016 * dt * 6
    node.x += Math.cos(flow) * step
    node.y += Math.sin(flow) * step

    const nearness = pointerNearness(node, ptr, aspect)
    const pull = nearness ** 2 * 0.06 * (0.5 + node.depth)
    node.x += (ptr.x - node.x) * pull
    node.y += (ptr.y - node.y) * pull
    // The glow closes part of the gap, 32% at a `dt` of 16. The cap keeps a long frame from
    // overshooting.
    node.glow += (nearness - node.glow) * Math.min(1, 0.02 * dt)

    node.x = wrap(node.x)
    node.y = wrap(node.y)
  }
}

function pointerNearness(node: SplashNode, ptr: SplashPointer, aspect: number): number {
  if (ptr.energy <= 0.01) return 0
  const distance = Math.hypot((ptr.x - node.x) * aspect, ptr.y - node.y)
  return distance < 0.26 ? (1 - distance / 0.26) * ptr.energy : 0
}

/**
 * Nodes leave and return outside the visible canvas, in a band 1.16 wide: 1.2 becomes 0.04.
 */
function wrap(place: number): number {
  if (place < -0.08) return place + 1.16
  return place > 1.08 ? place - 1.16 : place
}

/** The pointer's place after `elapsed` of a sweep that takes `sweepMs`. */
export function sweepPointer(elapsed: number, sweepMs: number): SplashPointer {
  const progress = sweepMs > 0 ? Math.min(1, elapsed / sweepMs) : 1
  return {
    x: -0.1 + 1.2 * progress,
    y: 0.5 + 0.06 * Math.sin(3 * Math.PI * progress),
    energy: progress < 1 ? 1 : 0,
  }
}
