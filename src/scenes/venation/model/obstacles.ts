/**
 * Boxes that points keep away from, with a test for being inside one and a push that grows towards
 * their edges.
 */
export interface Obstacle {
  x: number
  y: number
  w: number
  h: number
  cx: number
  cy: number
}

export const isInsideObstacle = (x: number, y: number, obstacles: Obstacle[]) =>
  obstacles.some((box) => x >= box.x && x <= box.x + box.w && y >= box.y && y <= box.y + box.h)

/** The sum of what all obstacles within reach push a point away with. */
export function obstacleRepulsion(x: number, y: number, obstacles: Obstacle[], reach: number) {
  const push = { x: 0, y: 0 }
  for (const box of obstacles) {
    // The distance to the box's nearest point; inside it is 0, so no push results.
    const dx = x - Math.min(Math.max(x, box.x), box.x + box.w)
    const dy = y - Math.min(Math.max(y, box.y), box.y + box.h)
    const distance = Math.hypot(dx, dy)
    if (distance <= 0.1 || distance >= reach) continue
    // At half the reach the weight is 0.25.
    const weight = (1 - distance / reach) ** 2
    push.x += (dx / distance) * weight
    push.y += (dy / distance) * weight
  }
  return push
}
