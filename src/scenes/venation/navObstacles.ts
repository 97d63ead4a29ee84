import type { Obstacle } from "./model/obstacles"

const MARGIN = 12

/** The navigation's entries, which the veins grow around. */
export function navObstacleRects(container: Element): Obstacle[] {
  const origin = container.getBoundingClientRect()
  return [...container.querySelectorAll("[data-nav]")].map((entry) => {
    const { left, top, width, height } = entry.getBoundingClientRect()
    const x = left - origin.left - MARGIN
    const y = top - origin.top - MARGIN
    const [w, h] = [width + 2 * MARGIN, height + 2 * MARGIN]
    return { x, y, w, h, cx: x + w / 2, cy: y + h / 2 }
  })
}
