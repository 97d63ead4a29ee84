/*
 * Composes a snowy picture from a nebula, stars and falling flakes. One seeded generator serves
 * the three builders in turn, so changing their order or how many numbers one takes changes what
 * the later ones get. Each frame is painted from back to front, with the snow moved just before it
 * is drawn.
 */
import { createSceneRandom } from "../model/random"
import { passedSince, type TabScene } from "../scene"
import { buildNebula, drawNebula, type Nebula } from "./nebulae"
import { buildSnowflakes, drawSnowflakes, SNOW_WHITE, type Snowflake, stepSnowflakes } from "./snow"
import { buildStars, drawStars, type Star } from "./stars"

interface Snowy {
  stars: Star[]
  nebula: Nebula
  flakes: Snowflake[]
  previous?: number
}

export const snowy: TabScene<Snowy> = {
  build(width, height, seed) {
    const random = createSceneRandom(seed)
    // One flake for every 9000 square pixels, up to 90: 900 by 600 gives 60.
    const flakes = Math.round(Math.min(90, (width * height) / 9000))
    return {
      stars: buildStars(width, height, random, {
        area: 17000,
        most: 55,
        radius: [0.6, 1.8],
        speed: 0.5,
      }),
      nebula: buildNebula(width, height, random, {
        x: [0.3, 0.4],
        y: [0.2, 0.4],
        radius: [0.4, 0.2],
      }),
      flakes: buildSnowflakes(width, height, random, flakes),
    }
  },

  draw(pen, state, t, width, height, _noise3D, pointer) {
    // Call this once a frame: it stores t, so a second call would give 0.
    const dt = passedSince(state, t)
    drawNebula(pen, state.nebula, 0.06)
    drawStars(pen, state.stars, t, pointer, { light: [0.4, 0.5, 0.5], push: [80, 5] })
    stepSnowflakes(state.flakes, dt, t, width, height)
    drawSnowflakes(pen, state.flakes, SNOW_WHITE)
  },
}
