/**
 * Simulates a towed banner as a grid of points with Verlet integration. createBannerCloth lays the
 * grid out at rest; each stepBannerCloth call moves the top row to the tow position, carries the
 * free points on by their last displacement plus wind and gravity, and then lets pull bring
 * neighbours back towards their rest distance. Points are changed in place, so the same cloth has
 * to be passed from step to step.
 */
const COLS = 20
const ROWS = 6
const REST = { x: 7.5, y: 6.3 }
const GRAVITY = 60
const DAMPING = 0.97
const ITERATIONS = 3
const STEP = 0.016

export interface ClothPoint {
  x: number
  y: number
  /** Where it was before: that is its speed. */
  ox: number
  oy: number
  pinned: boolean
}

/** The banner behind a plane: points in rows, hanging from the top one. */
export interface BannerCloth {
  points: ClothPoint[]
  /** How much of it is unrolled, from 0 to 1. */
  deploy: number
}

export const BANNER = { cols: COLS, rows: ROWS }

export const clothPoint = ({ points }: BannerCloth, col: number, row: number) =>
  points[row * COLS + col]!

interface Tow {
  x: number
  y: number
  facing: 1 | -1
  phase: number
}

export function createBannerCloth({ x, y, facing }: Tow): BannerCloth {
  const points = Array.from({ length: COLS * ROWS }, (_, index) => {
    const row = Math.floor(index / COLS)
    const px = x - facing * (index % COLS) * REST.x
    const py = y + row * REST.y
    return { x: px, y: py, ox: px, oy: py, pinned: row === 0 }
  })
  return { points, deploy: 0 }
}

export function stepBannerCloth(cloth: BannerCloth, { x, y, facing, phase }: Tow): void {
  // Adds 0.0048 a step, so the banner is fully out after 209 steps.
  cloth.deploy = Math.min(1, cloth.deploy + STEP * 0.3)
  for (let col = 0; col < COLS; col++) {
    const point = clothPoint(cloth, col, 0)
    point.x = x - facing * col * REST.x
    point.y = y + 0.5 * Math.sin(2 * phase + 0.3 * col)
  }
  const windX = 15 * Math.sin(1.5 * phase) + 8 * Math.sin(3.7 * phase)
  const windY = 12 * Math.cos(2.1 * phase) + GRAVITY
  for (const point of cloth.points) {
    if (point.pinned) continue
    const [vx, vy] = [(point.x - point.ox) * DAMPING, (point.y - point.oy) * DAMPING]
    point.ox = point.x
    point.oy = point.y
    point.x += vx + windX * STEP ** 2
    point.y += vy + windY * STEP ** 2
  }
  // Correcting one link disturbs the links next to it, so several rounds are needed to come close
  // to all rest lengths.
  for (let round = 0; round < ITERATIONS; round++) {
    for (let row = 0; row < ROWS; row++) {
      for (let col = 0; col < COLS; col++) {
        const point = clothPoint(cloth, col, row)
        if (col < COLS - 1) pull(point, clothPoint(cloth, col + 1, row), REST.x)
        if (row < ROWS - 1) pull(point, clothPoint(cloth, col, row + 1), REST.y)
      }
    }
  }
}

function pull(a: ClothPoint, b: ClothPoint, rest: number) {
  const [dx, dy] = [b.x - a.x, b.y - a.y]
  const distance = Math.hypot(dx, dy)
  // Points in the same place give no direction, and dividing by zero would spread NaN through the
  // grid.
  if (distance === 0) return
  // Each end takes half of the error: 9 apart with a rest of 7.5 moves both by 0.75. A pinned end
  // stays put and its half is left for the next round.
  const share = ((distance - rest) / distance) * 0.5
  if (!a.pinned) {
    a.x += dx * share
    a.y += dy * share
  }
  if (!b.pinned) {
    b.x -= dx * share
    b.y -= dy * share
  }
}
