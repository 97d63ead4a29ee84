import { createNoise2D } from "simplex-noise"
import { keepDrawing } from "@/scenes/decoration"
import type { Pen } from "@/scenes/pen"
import { readVenationColors } from "./colors"
import { drawVenationParticles } from "./drawParticles"
import { drawVenationFrame } from "./drawVenation"
import { venationCycleProgress } from "./model/growth"
import { updateVenationParticles, type VenationParticles } from "./model/particles"
import { createSeededRandom } from "./model/seededRandom"
import { growVenation, type Venation } from "./model/veins"
import { navObstacleRects } from "./navObstacles"

const particleRandom = createSeededRandom(1944654388)

/** Lets a leaf grow behind what the canvas's parent holds, until the returned function ends it. */
export function runVenation(
  canvas: HTMLCanvasElement,
  pen: Pen,
  parent: HTMLElement,
  { collapsed, particles }: { collapsed: boolean; particles: VenationParticles },
): () => void {
  const ratio = window.devicePixelRatio || 1
  const start = performance.now()
  let leaf: Venation | undefined
  let colors = readVenationColors(parent)
  let previous: number | undefined
  let hasNewSize = true
  let isSeen = false

  function rebuild() {
    const { width, height } = parent.getBoundingClientRect()
    if (width <= 0 || height <= 0) return
    canvas.width = width * ratio
    canvas.height = height * ratio
    leaf = plantLeaf(parent, width, height, collapsed)
  }

  const drawing = keepDrawing((now) => {
    if (hasNewSize) rebuild()
    hasNewSize = false
    const t = Math.max(0, now - start) / 1000
    const step = Math.min(0.1, (now - (previous ?? now)) / 1000)
    previous = now
    const growth = venationCycleProgress(t)
    pen.setTransform(ratio, 0, 0, ratio, 0, 0)
    pen.clearRect(0, 0, canvas.width / ratio, canvas.height / ratio)
    if (leaf) {
      drawVenationFrame(pen, leaf, { t, growth, colors })
      if (growth > 0.4) {
        updateVenationParticles(particles, leaf, { t, step, random: particleRandom })
        drawVenationParticles(pen, particles, colors, t)
      }
    }
    return 0
  })

  const sizes = new ResizeObserver(() => {
    hasNewSize = true
    if (isSeen) drawing.drawNow()
  })
  sizes.observe(parent)
  const theme = new MutationObserver(() => {
    colors = readVenationColors(parent)
  })
  theme.observe(document.documentElement, { attributeFilter: ["class", "data-theme"] })
  // The phone's drawer stays in the page while it is closed: nobody sees its leaf then.
  const sight = new IntersectionObserver((entries) => {
    isSeen = entries.at(-1)?.isIntersecting ?? false
    if (isSeen) drawing.drawNow()
    else drawing.stop()
  })
  sight.observe(parent)
  return () => {
    drawing.stop()
    sizes.disconnect()
    theme.disconnect()
    sight.disconnect()
  }
}

function plantLeaf(parent: Element, width: number, height: number, collapsed: boolean): Venation {
  const seed = Date.now() % 10_000
  // The generator takes numbers below 1 only.
  const field = (share: number) => createNoise2D(() => (seed * share) % 1)
  return growVenation({
    width,
    height,
    collapsed,
    seed,
    obstacles: navObstacleRects(parent),
    noise: { midrib: field(0.0001), secondary: field(0.0002), crossLink: field(0.0003) },
    random: Math.random,
  })
}
