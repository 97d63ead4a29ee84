import type { ChartPoint } from "@/history/lines"
import { withOpacity } from "../model/colors"
import { runsIn } from "../model/points"
import type { Frame, ScaledLine } from "./frame"

/** Points just outside lead the line to the plot's edge. */
const OUTSIDE_SHARE = 0.05

export function drawLines(frame: Frame) {
  const { ctx, input, plot, lines } = frame
  const { start, end } = input.window
  const outside = (end - start) * OUTSIDE_SHARE
  const isSingle = input.lines.length === 1

  ctx.save()
  ctx.beginPath()
  ctx.rect(plot.left, plot.top - 2, plot.width * input.reveal + 1, plot.height + 4)
  ctx.clip()
  ctx.lineJoin = "round"
  ctx.lineCap = "round"
  ctx.lineWidth = isSingle ? 1.75 : 1.5
  for (const line of lines) {
    for (const run of runsIn(line.points, { start: start - outside, end: end + outside })) {
      if (isSingle) fillBelow(frame, line, run)
      ctx.strokeStyle = line.color
      ctx.setLineDash([...line.dash])
      ctx.beginPath()
      trace(frame, line, run)
      ctx.stroke()
    }
  }
  ctx.restore()
}

function trace({ ctx, x }: Frame, line: ScaledLine, run: readonly ChartPoint[]) {
  run.forEach(({ t, v }, index) => {
    if (index === 0) ctx.moveTo(x(t), line.y(v))
    else ctx.lineTo(x(t), line.y(v))
  })
  const [only] = run
  // Round caps make a dot of it.
  if (run.length === 1 && only) ctx.lineTo(x(only.t) + 0.1, line.y(only.v))
}

function fillBelow(frame: Frame, line: ScaledLine, run: readonly ChartPoint[]) {
  const { ctx, plot, x } = frame
  const [first, last] = [run[0], run.at(-1)]
  if (!first || !last) return
  const shade = ctx.createLinearGradient(0, plot.top, 0, plot.bottom)
  shade.addColorStop(0, withOpacity(line.color, 0.18))
  shade.addColorStop(1, withOpacity(line.color, 0))
  ctx.fillStyle = shade
  ctx.beginPath()
  trace(frame, line, run)
  ctx.lineTo(x(last.t), plot.bottom)
  ctx.lineTo(x(first.t), plot.bottom)
  ctx.closePath()
  ctx.fill()
}
