import type { Pen } from "@/scenes/pen"
import { createSceneRandom } from "../model/random"
import { hueStroke } from "../palette"
import type { TabScene } from "../scene"
import { buildStars, drawStars, type Star } from "./stars"

const SAMPLE = 16
const LIGHT = 0.16
const VEILS = 8

interface Band {
  y: number
  amplitude: number
  speed: number
  phase: number
  thickness: number
  hue: number
}

export const aurora: TabScene<{ stars: Star[]; bands: Band[] }> = {
  build(width, height, seed) {
    const random = createSceneRandom(seed)
    const bands = Array.from({ length: 3 }, (_, k) => ({
      y: 90 + (0.18 + 0.22 * k + 0.08 * random()) * (height - 90),
      amplitude: 16 + 22 * random(),
      speed: 0.18 + 0.22 * random(),
      phase: 2 * Math.PI * random(),
      thickness: (height - 90) * (0.12 + 0.1 * random()),
      hue: k % 2,
    }))
    const stars = buildStars(width, height, random, {
      area: 24000,
      most: 40,
      radius: [0.5, 1.4],
      hues: 1,
      speed: 0.5,
    })
    return { bands, stars }
  },

  draw(pen, { stars, bands }, t, width, _height, _noise3D, pointer) {
    drawStars(pen, stars, t, pointer, { light: [0.4, 0.45, 0.4], push: [80, 5] })
    for (const band of bands) drawBand(pen, band, t, width)
  },
}

/** Veils over each other, each thinner than the one before: the light fades along the curve. */
function drawBand(pen: Pen, band: Band, t: number, width: number) {
  const { y, amplitude, thickness, hue } = band
  const curve = Array.from({ length: Math.ceil(width / SAMPLE) + 1 }, (_, index) => {
    const x = index * SAMPLE
    return { x, top: y + amplitude * Math.sin(0.012 * x + t * band.speed + band.phase) }
  })
  const back = [...curve].reverse()
  pen.fillStyle = hueStroke(hue, LIGHT / VEILS)
  for (let veil = 0; veil < VEILS; veil++) {
    const inset = (0.5 * thickness * veil) / VEILS
    pen.beginPath()
    for (const { x, top } of curve) pen.lineTo(x, top + inset)
    for (const { x, top } of back) pen.lineTo(x, top + thickness - inset)
    pen.fill()
  }
}
