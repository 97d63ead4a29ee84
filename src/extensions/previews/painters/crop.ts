/*
 * Draws an endless loop of plants that grow and fade, next to small bars whose levels wander. The
 * setup picks plants and bars once for the given size; the callback handed to everyFrame then
 * changes those same objects in place and draws them. Each frame lays a thin wash over the canvas
 * instead of clearing it, so older strokes fade out gradually.
 */
import {
  between,
  type ExtensionPreviewPainter,
  everyFrame,
  fillDot,
  listOf,
  TAU,
} from "./animation"

/** The part of a plant's cycle in which it grows; then it fades. */
const GROWING = 0.85

/** Plants growing through their cycle beside level bars. */
export const paintCropPreview: ExtensionPreviewPainter = (context, width, height) => {
  const plants = listOf(5, () => ({
    x: between(0.15 * width, 0.85 * width),
    base: between(0.55 * height, 0.88 * height),
    full: between(20, 38),
    cycle: between(0, 1),
    speed: between(0.0025, 0.0048),
    pairs: Math.floor(between(2, 5)),
    hue: between(78, 92),
  }))
  const bars = listOf(6, () => ({
    level: between(0.2, 0.9),
    target: between(0.2, 0.9),
    speed: between(0.012, 0.028),
  }))

  function drawPlant(plant: (typeof plants)[number], frame: number) {
    // Wraps to the start of the cycle; at a speed of 0.0025 one cycle takes 400 frames.
    plant.cycle = (plant.cycle + plant.speed) % 1
    const growth = Math.min(1, plant.cycle / GROWING)
    // Falls from 1 to 0 over the last 0.15 of the cycle: at 0.925 it is 1 - 0.075 / 0.15 = 0.5.
    const fade = plant.cycle < GROWING ? 1 : 1 - (plant.cycle - GROWING) / (1 - GROWING)
    const stem = growth * plant.full
    const alpha = 0.45 * fade
    context.beginPath()
    context.moveTo(plant.x, plant.base)
    context.lineTo(plant.x, plant.base - stem)
    context.strokeStyle = `hsla(${plant.hue},65%,38%,${alpha})`
    context.lineWidth = 1.3
    context.stroke()

    context.fillStyle = `hsla(${plant.hue},60%,42%,${0.85 * alpha})`
    for (let pair = 0; pair < plant.pairs; pair++) {
      // Spaces the pairs evenly between ground and tip, leaving both bare: three pairs sit at
      // 0.25, 0.5 and 0.75, and at a growth of 0.6 only the first two show.
      const at = (pair + 1) / (plant.pairs + 1)
      if (growth < at) continue
      const size = 4 + 3 * (1 - at)
      const sway = 1.2 * Math.sin(0.02 * frame + pair + 0.01 * plant.x)
      for (const side of [-1, 1]) {
        context.beginPath()
        const x = plant.x + side * (size + sway)
        context.ellipse(x, plant.base - stem * at, size, 0.55 * size, side * 0.4, 0, TAU)
        context.fill()
      }
    }
  }

  return everyFrame((frame) => {
    context.fillStyle = "rgba(202,198,206,0.05)"
    context.fillRect(0, 0, width, height)
    for (let x = 24; x < width; x += 24) {
      for (let y = 24; y < height; y += 24) fillDot(context, x, y, 0.7, "rgba(28,26,30,0.04)")
    }
    for (const plant of plants) drawPlant(plant, frame)

    const baseline = height - 12
    const full = Math.min(0.28 * height, 56)
    bars.forEach((bar, index) => {
      bar.level += (bar.target - bar.level) * bar.speed
      // Easing covers a share of the gap and never quite arrives, so a gap below 0.03 counts as
      // reached.
      if (Math.abs(bar.target - bar.level) < 0.03) bar.target = between(0.15, 0.95)
      const x = 12 + 9 * index
      const top = baseline - bar.level * full
      context.fillStyle = "rgba(168,85,247,0.32)"
      context.fillRect(x, top, 6, baseline - top)
      context.fillStyle = "rgba(168,85,247,0.6)"
      context.fillRect(x, top, 6, 1.5)
    })
  })
}
