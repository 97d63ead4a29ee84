/*
 * Builds and paints a plain scene of clouds and five swaying leaves; the clouds are drawn first,
 * so the leaves lie over them.
 */
import {
  buildClouds,
  type Cloud,
  drawClouds,
  drawSwayingLeaves,
  type Leaf,
  makeLeaf,
  placeLeaves,
} from "../elements"
import type { TabScene } from "../scene"

const TYPES = ["monstera", "simple", "palm"] as const

/** For a tab without a picture of its own. */
export const DEFAULT_SCENE: TabScene<{ clouds: Cloud[]; leaves: Leaf[] }> = {
  build(width, height, seed, noise2D) {
    // Half the size is added to a place's x and y to get the leaf's centre. The types repeat after
    // three, so the leaf at index 3 is a monstera again.
    const places = placeLeaves(width, height, 5, [180, 140, 160, 120, 100], seed + 7)
    return {
      clouds: buildClouds(width, height, 3, seed),
      leaves: places.map(({ x, y, size }, index) =>
        makeLeaf(
          TYPES[index % 3]!,
          x + size / 2,
          y + size / 2,
          size,
          (seed + 37 * index) * 0.01,
          noise2D,
        ),
      ),
    }
  },
  draw(pen, { clouds, leaves }, t, width, height, noise3D) {
    drawClouds(pen, clouds, t, width, height, noise3D)
    drawSwayingLeaves(pen, leaves, t, noise3D, { sway: 7, tilt: true })
  },
}
