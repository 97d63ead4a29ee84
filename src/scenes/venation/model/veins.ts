import { isInsideObstacle, type Obstacle, obstacleRepulsion } from "./obstacles"

export interface VeinSegment {
  x: number
  y: number
  nx: number
  ny: number
  thickness: number
  distFromOrigin: number
}

export interface Vein {
  segments: VeinSegment[]
  level: "midrib" | "secondary"
  side?: "right" | "left"
}

/** A thin vein between two secondary ones, bent at (mx, my). */
export interface CrossLink {
  x1: number
  y1: number
  x2: number
  y2: number
  mx: number
  my: number
  thickness: number
}

export interface Venation {
  midrib: Vein
  secondaries: Vein[]
  tertiaries: CrossLink[]
  width: number
  height: number
}

type Noise = (x: number, y: number) => number

/** What a leaf grows on. The same seed and noise give the same layout. */
export interface Soil {
  width: number
  height: number
  collapsed: boolean
  obstacles: Obstacle[]
  seed: number
  noise: { midrib: Noise; secondary: Noise; crossLink: Noise }
  random: () => number
}

const STEP = { midrib: 12, secondary: 6 }
const AVOIDANCE = 35
const MAX_SEGMENTS = 500

const clamp = (value: number, least: number, most: number) => Math.min(most, Math.max(least, value))

export function growVenation(soil: Soil): Venation {
  const midrib = growMidrib(soil)
  const secondaries = growSecondaryVeins(soil, midrib)
  const tertiaries = soil.collapsed ? [] : buildCrossLinks(soil, secondaries)
  return { midrib, secondaries, tertiaries, width: soil.width, height: soil.height }
}

/** How far the obstacles nearby turn a vein. */
function avoid(x: number, y: number, obstacles: Obstacle[]): number {
  const push = obstacleRepulsion(x, y, obstacles, AVOIDANCE)
  const strength = Math.hypot(push.x, push.y)
  return strength > 0.01 ? 1.2 * strength * Math.atan2(push.y, push.x) : 0
}

function growMidrib({ width, height, collapsed, obstacles, seed, noise, random }: Soil): Vein {
  const depth = 0.9 * height
  const startX = width * (0.45 + 0.1 * random())
  const base = collapsed ? 1.8 : 2.5 + 0.5 * random()
  const segments: VeinSegment[] = []
  let [x, y, heading, distance] = [startX, 0, Math.PI / 2, 0]
  while (y < depth && segments.length < MAX_SEGMENTS) {
    const target = Math.PI / 2 + 0.08 * noise.midrib(0.01 * y, seed) + avoid(x, y, obstacles)
    heading = clamp(0.4 * heading + 0.6 * target, Math.PI / 4, (3 * Math.PI) / 4)
    const nx = clamp(
      x + STEP.midrib * Math.cos(heading),
      startX - 0.35 * width,
      startX + 0.35 * width,
    )
    const ny = y + STEP.midrib * Math.sin(heading)
    const thickness = base * (1 - (0.3 * distance) / depth)
    segments.push({ x, y, nx, ny, thickness, distFromOrigin: distance })
    distance += STEP.midrib
    x = nx
    y = ny
  }
  return { segments, level: "midrib" }
}

function growSecondaryVeins(soil: Soil, { segments }: Vein): Vein[] {
  const { collapsed, random } = soil
  const count = collapsed ? 5 + Math.floor(3 * random()) : 14 + Math.floor(6 * random())
  const spacing = Math.floor(segments.length / (count + 1))
  return Array.from({ length: count }, (_, index) => {
    const shift = Math.floor((random() - 0.5) * spacing * 0.3)
    const branch = segments[Math.min(segments.length - 1, spacing * (index + 1) + shift)]
    return branch ? [traceSecondaryVein(soil, branch, index)] : []
  }).flat()
}

function traceSecondaryVein(soil: Soil, branch: VeinSegment, index: number): Vein {
  const { width, collapsed, obstacles, noise, random } = soil
  const side = index % 2 === 0 ? "right" : "left"
  const opening = 0.7 + 0.26 * random()
  const base = collapsed ? 0.8 + 0.4 * random() : 1 + 0.8 * random()
  const longest = (collapsed ? 0.5 : 0.7) * width
  const bend = side === "right" ? -0.02 : 0.02
  const segments: VeinSegment[] = []
  let [x, y, length] = [branch.nx, branch.ny, 0]
  let heading = side === "right" ? opening : Math.PI - opening
  while (length < longest && x >= 4 && x <= width - 4) {
    const wander = 0.1 * noise.secondary(0.015 * x, 0.015 * y + soil.seed + index)
    const target = heading + bend + wander + avoid(x, y, obstacles)
    heading = 0.35 * heading + 0.65 * target
    const nx = clamp(x + STEP.secondary * Math.cos(heading), 4, width - 4)
    const ny = y + STEP.secondary * Math.sin(heading)
    const thickness = base * (1 - (0.6 * length) / longest)
    const distFromOrigin = branch.distFromOrigin + length
    segments.push({ x, y, nx, ny, thickness, distFromOrigin })
    length += STEP.secondary
    x = nx
    y = ny
  }
  return { segments, level: "secondary", side }
}

function buildCrossLinks(soil: Soil, secondaries: Vein[]): CrossLink[] {
  const samples = secondaries.map(samplePoints)
  return samples.slice(1).flatMap((following, index) =>
    samples[index]!.flatMap((a) =>
      following.flatMap((b) => {
        const link = linkBetween(soil, a, b)
        return link ? [link] : []
      }),
    ),
  )
}

type Place = { x: number; y: number }

/** A point for every 25 px of the vein. */
function samplePoints({ segments }: Vein): Place[] {
  let walked = 0
  return segments.flatMap(({ x, y, nx, ny }) => {
    walked += Math.hypot(nx - x, ny - y)
    if (walked < 25) return []
    walked = 0
    return [{ x: nx, y: ny }]
  })
}

function linkBetween(soil: Soil, a: Place, b: Place): CrossLink | undefined {
  const { noise, obstacles, random } = soil
  const distance = Math.hypot(b.x - a.x, b.y - a.y)
  if (distance < 10 || distance > 120 || random() > 0.55) return
  if (Math.abs(Math.atan2(b.y - a.y, b.x - a.x)) < Math.PI / 6) return
  const mx = (a.x + b.x) / 2 + 8 * noise.crossLink(0.05 * a.x, 0.05 * a.y)
  const my = (a.y + b.y) / 2 + 8 * noise.crossLink(0.05 * b.x, 0.05 * b.y)
  if (isInsideObstacle(mx, my, obstacles)) return
  return { x1: a.x, y1: a.y, x2: b.x, y2: b.y, mx, my, thickness: 0.4 + 0.2 * random() }
}
