/*
 * Draws the leaf as far as it has grown, swaying a little. `growth` decides through `shownOf` how
 * many segments and cross links are visible, and `venationDrift` moves their points sideways from
 * noise and time. Everything is computed afresh in each frame and nothing is kept on the leaf.
 * `drawVenationFrame` sets the transform and the line style for all the helpers and restores them
 * at the end.
 */
import { createNoise3D } from "simplex-noise"
import { disc, type Pen } from "@/scenes/pen"
import { type VenationColors, venationStrokeColor } from "./colors"
import { type VeinLevel, venationLevelReveal } from "./model/growth"
import type { CrossLink, Vein, Venation } from "./model/veins"

// A wide faint stroke under a thin one.
const PASSES = [
  { alpha: 0.012, width: 1.8 },
  { alpha: 0.022, width: 1 },
]
const SWAY: Record<Vein["level"], number> = { midrib: 0.4, secondary: 0.8 }

const noise = createNoise3D()

/**
 * Stays between 0.3 and 1. The two waves have different periods, about 314 and 898, so their sum
 * takes long to repeat.
 */
const breath = (t: number) =>
  0.3 +
  0.7 * (0.6 * (0.5 + 0.5 * Math.cos(0.02 * t)) + 0.4 * (0.5 + 0.5 * Math.cos(0.007 * t + 1.7)))

/** How far a point is moved sideways; what is far from the root follows later. */
function venationDrift(x: number, y: number, t: number, distance: number, strength: number) {
  // A point at a distance of 250 lags by 1.
  const late = t - 0.004 * distance
  // A wide, slow swing that neighbouring points share, and below it a fine, quick one.
  const slow = 0.4 * noise(0.008 * x, 0.008 * y, 0.08 * late)
  const tremble = 0.08 * noise(0.12 * x, 0.12 * y, 1.5 * late)
  return strength * breath(t) * (slow + tremble)
}

/** The strokes that each vein is drawn with in one frame. */
type Ink = { style: string; width: number }[]

interface Frame {
  t: number
  growth: number
  colors: VenationColors
}

export function drawVenationFrame(pen: Pen, leaf: Venation, frame: Frame): void {
  const { t, growth } = frame
  if (growth < 0.001) return
  pen.save()
  // Half a percent larger or smaller, once every 2.5 units of `t`.
  const scale = 1 + 0.005 * Math.sin(2 * Math.PI * 0.4 * t)
  // Moving the origin to the middle and back keeps the leaf's centre in place while it is scaled.
  pen.translate(leaf.width / 2, leaf.height / 2)
  pen.scale(scale, scale)
  pen.translate(-leaf.width / 2, -leaf.height / 2)
  pen.lineCap = "round"
  pen.lineJoin = "round"
  const ink = inkOf(frame, 1)
  drawVein(pen, leaf.midrib, frame, ink)
  for (const vein of leaf.secondaries) drawVein(pen, vein, frame, ink)
  drawCrossLinks(pen, leaf.tertiaries, frame)
  // The secondary veins reach 0.3 at a growth of 0.32.
  if (venationLevelReveal(growth, "secondary") >= 0.3) drawBuds(pen, leaf, frame)
  pen.restore()
}

function drawVein(pen: Pen, { segments, level }: Vein, frame: Frame, ink: Ink) {
  const shown = shownOf(segments, level, frame)
  const first = shown[0]
  // Nothing of this vein has appeared yet.
  if (!first) return
  const strength = SWAY[level]
  pen.beginPath()
  pen.moveTo(
    first.x + venationDrift(first.x, first.y, frame.t, first.distFromOrigin, strength),
    first.y,
  )
  for (const { x, y, nx, ny, distFromOrigin } of shown) {
    // The noise is read at the segment's start but moves its end.
    pen.lineTo(nx + venationDrift(x, y, frame.t, distFromOrigin, strength), ny)
  }
  // One width for the whole vein, taken from the middle of what is visible, so it can change while
  // the vein grows.
  const middle = shown[Math.min(shown.length - 1, Math.floor(shown.length / 2))]
  strokePasses(pen, ink, middle?.thickness ?? 1)
}

function drawCrossLinks(pen: Pen, links: CrossLink[], frame: Frame) {
  const ink = inkOf(frame, 0.6)
  for (const { x1, y1, x2, y2, mx, my, thickness } of shownOf(links, "crossLink", frame)) {
    // All three points share one drift, which moves the link without bending it.
    const drift = venationDrift(mx, my, frame.t, 0, 1)
    pen.beginPath()
    pen.moveTo(x1 + drift, y1)
    pen.quadraticCurveTo(mx + drift, my, x2 + drift, y2)
    strokePasses(pen, ink, thickness)
  }
}

function shownOf<Item>(items: Item[], level: VeinLevel, { growth }: Frame): Item[] {
  // Items appear whole and in the order of the array: half of 7 shows 3.
  return items.slice(0, Math.floor(venationLevelReveal(growth, level) * items.length))
}

const inkOf = ({ colors, t }: Frame, share: number): Ink =>
  PASSES.map(({ alpha, width }) => ({
    style: venationStrokeColor(colors, t, alpha * share),
    width,
  }))

function strokePasses(pen: Pen, ink: Ink, thickness: number) {
  for (const { style, width } of ink) {
    pen.strokeStyle = style
    pen.lineWidth = thickness * width
    // Stroking keeps the path, so both passes follow the same line.
    pen.stroke()
  }
}

function drawBuds(pen: Pen, leaf: Venation, { colors, t }: Frame) {
  pen.fillStyle = venationStrokeColor(colors, t, 0.0088)
  for (const { segments } of leaf.secondaries) {
    const root = segments[0]
    if (!root) continue
    // The midrib's strength, not that of the secondary vein.
    const drift = venationDrift(root.x, root.y, t, root.distFromOrigin, 0.4)
    disc(pen, root.x + drift, root.y, 1.3 * (root.thickness || 1))
  }
}
