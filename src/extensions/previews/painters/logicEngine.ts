/*
 * Animates eight nodes that drift across the canvas, joined in a closed loop with a glowing dot
 * running along each connection. Each frame repaints the background opaquely, moves the nodes,
 * draws the connections and then the node shapes. The order matters: connections and shapes read
 * the positions that the first loop has just updated, and shapes go on top of the line ends.
 */
import {
  between,
  type ExtensionPreviewPainter,
  everyFrame,
  fillDot,
  listOf,
  TAU,
} from "./animation"

const SHAPES = ["rectangle", "diamond", "pill"] as const
const NODES = 8

/** A ring of drifting nodes with signals running along their connections. */
export const paintLogicEnginePreview: ExtensionPreviewPainter = (context, width, height) => {
  const target = () => ({
    x: between(0.1 * width, 0.9 * width),
    y: between(0.1 * height, 0.9 * height),
  })
  const nodes = listOf(NODES, () => ({
    x: between(0.08 * width, 0.92 * width),
    y: between(0.08 * height, 0.92 * height),
    target: target(),
    width: between(30, 55),
    height: between(18, 28),
    shape: SHAPES[Math.floor(between(0, SHAPES.length))]!,
    phase: between(0, TAU),
  }))
  // Each node leads to the next and node 7 back to node 0, which closes the loop.
  const edges = listOf(NODES, (from) => ({
    from,
    to: (from + 1) % NODES,
    signal: between(0, 1),
    speed: from === NODES - 1 ? between(0.005, 0.012) : between(0.003, 0.01),
  }))

  return everyFrame((frame) => {
    const time = frame * 0.008
    context.fillStyle = "rgba(202,198,206,1)"
    context.fillRect(0, 0, width, height)

    for (const node of nodes) {
      const [dx, dy] = [node.target.x - node.x, node.target.y - node.y]
      // Half a percent of the remaining way each frame, so a node slows down as it nears its
      // target; within 3 pixels it gets a new one.
      node.x += dx * 0.005
      node.y += dy * 0.005
      if (Math.hypot(dx, dy) < 3) node.target = target()
    }

    for (const edge of edges) {
      const from = nodes[edge.from]!
      const to = nodes[edge.to]!
      const bendX = (from.x + to.x) / 2 + Math.sin(time + edge.from) * 15
      const bendY = (from.y + to.y) / 2 + Math.cos(0.7 * time + edge.to) * 12
      context.beginPath()
      context.moveTo(from.x, from.y)
      context.quadraticCurveTo(bendX, bendY, to.x, to.y)
      context.strokeStyle = "rgba(168,85,247,0.13)"
      context.lineWidth = 1
      context.stroke()

      edge.signal = (edge.signal + edge.speed) % 1
      // The quadratic Bézier formula with the same three points as the drawn curve, which keeps
      // the dot on the line. Halfway, 0, 60 and 100 give 0 + 30 + 25 = 55.
      const along = (start: number, bend: number, end: number) => {
        const rest = 1 - edge.signal
        return rest * rest * start + 2 * rest * edge.signal * bend + edge.signal ** 2 * end
      }
      const x = along(from.x, bendX, to.x)
      const y = along(from.y, bendY, to.y)
      fillDot(context, x, y, 2.5, "rgba(168,85,247,0.40)")
      fillDot(context, x, y, 6, "rgba(168,85,247,0.07)")
    }

    for (const node of nodes) {
      const strength = 0.1 + 0.03 * Math.sin(time + node.phase)
      outline(context, node)
      context.fillStyle = `rgba(168,85,247,${(0.5 * strength).toFixed(3)})`
      context.fill()
      context.strokeStyle = `rgba(168,85,247,${strength.toFixed(3)})`
      context.lineWidth = 0.8
      context.stroke()
    }
  })
}

interface Outlined {
  x: number
  y: number
  width: number
  height: number
  shape: (typeof SHAPES)[number]
}

/**
 * Only lays the path around the centre x, y; the caller fills and strokes it.
 */
function outline(context: CanvasRenderingContext2D, node: Outlined) {
  const { x, y, width, height } = node
  context.beginPath()
  if (node.shape === "diamond") {
    context.moveTo(x, y - height / 2)
    context.lineTo(x + width / 2, y)
    context.lineTo(x, y + height / 2)
    context.lineTo(x - width / 2, y)
    context.closePath()
  } else {
    const corner = node.shape === "pill" ? height / 2 : 4
    context.roundRect(x - width / 2, y - height / 2, width, height, corner)
  }
}
