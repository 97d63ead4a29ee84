import { createNoise2D } from "simplex-noise"
import { expect, it } from "vitest"
import { createParticles, updateVenationParticles } from "./particles"
import { createSeededRandom } from "./seededRandom"
import { growVenation } from "./veins"

const entry = { x: 12, y: 200, w: 196, h: 44, cx: 110, cy: 222 }

function leafOf(collapsed: boolean, width: number) {
  const noise = createNoise2D(() => 0.5)
  return growVenation({
    width,
    height: 900,
    collapsed,
    obstacles: [entry],
    seed: 5000,
    noise: { midrib: noise, secondary: noise, crossLink: noise },
    random: createSeededRandom(7),
  })
}

it("grows a leaf that stays on its surface, and a plain one on a narrow surface", () => {
  const wide = leafOf(false, 220)
  expect(wide.midrib.segments.at(-1)?.ny).toBeGreaterThan(800)
  expect(wide.secondaries.length).toBeGreaterThanOrEqual(14)
  expect(wide.tertiaries.length).toBeGreaterThan(0)
  const ends = wide.secondaries.flatMap(({ segments }) => segments.map(({ nx }) => nx))
  expect(Math.min(...ends)).toBeGreaterThanOrEqual(4)
  expect(Math.max(...ends)).toBeLessThanOrEqual(216)

  const narrow = leafOf(true, 76)
  expect(narrow.tertiaries).toEqual([])
  expect(narrow.secondaries.length).toBeLessThanOrEqual(7)
})

it("never has more particles than their pools hold, and lets them die", () => {
  const leaf = leafOf(false, 220)
  const particles = createParticles()
  const random = createSeededRandom(1944654388)
  const counts = () => Object.values(particles).map((pool) => pool.length)
  let most = counts()
  for (let t = 0; t < 2000; t += 0.1) {
    updateVenationParticles(particles, leaf, { t, step: 0.1, random })
    most = counts().map((count, pool) => Math.max(count, most[pool]!))
  }
  expect(most).toEqual([5, 2, 3, 2, 1])
  updateVenationParticles(particles, leaf, { t: 3000, step: 0, random })
  expect(counts()).toEqual([0, 0, 0, 0, 0])
})
