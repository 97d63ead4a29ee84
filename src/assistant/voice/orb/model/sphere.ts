import { clamp } from "./spring"

const ORB_NODE_COUNT = 128
const ORB_LINKS_PER_NODE = 3
const GOLDEN_ANGLE = 2.399963

export interface OrbNode {
  /** Where it sits on the sphere. */
  readonly ux: number
  readonly uy: number
  readonly uz: number
  readonly shell: number
  readonly drift: number
  readonly driftSpeed: number
  readonly band: number
  /** Its place in the row that pulses run along, 0 to 1. */
  readonly place: number
  readonly gradient: number
  readonly size: number
  /** Where it is on the canvas now. */
  x: number
  y: number
  z: number
  scale: number
  /** 1 is in front. */
  depth: number
  glow: number
}

export type OrbLink = readonly [OrbNode, OrbNode]

export function buildSphere(random = Math.random): { nodes: OrbNode[]; links: OrbLink[] } {
  const nodes = Array.from({ length: ORB_NODE_COUNT }, (_, index): OrbNode => {
    const uy = 1 - (2 * index) / (ORB_NODE_COUNT - 1)
    const radius = Math.sqrt(Math.max(0, 1 - uy * uy))
    const angle = GOLDEN_ANGLE * index
    return {
      ux: Math.cos(angle) * radius,
      uy,
      uz: Math.sin(angle) * radius,
      shell: 0.74 + 0.26 * random(),
      drift: 2 * Math.PI * random(),
      driftSpeed: 0.4 + 0.7 * random(),
      band: clamp(Math.floor((uy * 0.5 + 0.5) * 6), 0, 5),
      place: index / ORB_NODE_COUNT,
      gradient: 0.7 * uy + 0.3 * Math.sin(angle),
      size: 0.8 + 0.5 * random(),
      x: 0,
      y: 0,
      z: 0,
      scale: 1,
      depth: 0.5,
      glow: 0,
    }
  })
  return { nodes, links: linkNeighbours(nodes) }
}

function linkNeighbours(nodes: OrbNode[]): OrbLink[] {
  const distance = (one: OrbNode, other: OrbNode) =>
    (one.ux - other.ux) ** 2 + (one.uy - other.uy) ** 2 + (one.uz - other.uz) ** 2
  const pairs = new Map<string, OrbLink>()
  nodes.forEach((node, index) => {
    const nearest = nodes
      .map((other, at) => ({ at, away: distance(node, other) }))
      .sort((one, other) => one.away - other.away)
      .slice(1, ORB_LINKS_PER_NODE + 1)
    for (const { at } of nearest) {
      const [low, high] = [Math.min(index, at), Math.max(index, at)]
      pairs.set(`${low} ${high}`, [nodes[low]!, nodes[high]!])
    }
  })
  return [...pairs.values()]
}
