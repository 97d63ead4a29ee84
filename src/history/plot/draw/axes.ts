import { withOpacity } from "../model/colors"
import { buildTimeTicks, formatTimeTick, showsOnlyTime } from "../model/timeTicks"
import { AXIS_FONT, type Frame, heightOf, strokeLine } from "./frame"

const LABEL_DISTANCE = 6
const END_CLEARANCE = 14
/** The cursor's tag holds a time, and in a long window also the date. */
const CURSOR_CLEARANCE = { time: 44, date: 64 }

export function drawAxes(frame: Frame) {
  const { ctx, input, plot, snap } = frame
  ctx.font = AXIS_FONT
  ctx.textBaseline = "middle"
  ctx.lineWidth = 1 / input.pixelRatio
  ctx.strokeStyle = input.theme.grid
  ctx.setLineDash([])

  drawValueAxes(frame)
  drawTimeAxis(frame)

  ctx.strokeStyle = withOpacity(input.theme.ink, 0.35)
  const bottom = snap(plot.bottom)
  strokeLine(ctx, [plot.left, bottom], [plot.right, bottom])
}

/** The first family of values stands on the left with the grid, the second on the right. */
function drawValueAxes({ ctx, input, plot, scales, lines, snap }: Frame) {
  const families = [...new Set(lines.map(({ family }) => family))]
  families.slice(0, 2).forEach((family, index) => {
    const scale = scales.get(family)
    if (!scale) return
    const isLeft = index === 0
    const color = lines.find((line) => line.family === family)?.color
    ctx.fillStyle = (families.length > 1 && color) || input.theme.ink
    ctx.textAlign = isLeft ? "right" : "left"
    const labelX = isLeft ? plot.left - LABEL_DISTANCE : plot.right + LABEL_DISTANCE
    for (const tick of scale.ticks) {
      const y = heightOf(scale, plot, tick)
      if (y < plot.top - 1 || y > plot.bottom + 1) continue
      if (isLeft) strokeLine(ctx, [plot.left, snap(y)], [plot.right, snap(y)])
      ctx.fillText(input.formatAxis(family, tick), labelX, y)
    }
  })
}

function drawTimeAxis({ ctx, input, plot, x, snap }: Frame) {
  const { cursor, height, locale, theme, window } = input
  ctx.fillStyle = theme.ink
  ctx.textAlign = "center"
  const clearance = CURSOR_CLEARANCE[showsOnlyTime(window) ? "time" : "date"]
  for (const tick of buildTimeTicks(window, plot.width)) {
    const at = x(tick.t)
    if (at < plot.left + END_CLEARANCE || at > plot.right - END_CLEARANCE) continue
    strokeLine(ctx, [snap(at), plot.top], [snap(at), plot.bottom])
    if (cursor !== null && Math.abs(at - x(cursor)) < clearance) continue
    ctx.fillText(formatTimeTick(tick, locale), at, height - 8)
  }
}
