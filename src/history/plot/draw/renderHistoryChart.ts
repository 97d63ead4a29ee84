import { type ChartInput, intervalCount, plotOf } from "../model/chartInput"
import { computeFamilyScales } from "../model/scales"
import { drawAxes } from "./axes"
import { frameOf } from "./frame"
import { drawLines } from "./lines"
import { drawCursor, drawLatestValues, drawLiveDots } from "./readings"

/** Draws one whole frame; the context's transform already maps CSS pixels to device pixels. */
export function renderHistoryChart(ctx: CanvasRenderingContext2D, input: ChartInput): void {
  ctx.clearRect(0, 0, input.width, input.height)
  const plot = plotOf(input)
  if (plot.width <= 0 || plot.height <= 0 || input.lines.length === 0) return
  const { cursor, lines, window } = input
  const scales = input.scales ?? computeFamilyScales(lines, window, intervalCount(plot))
  const frame = frameOf(ctx, input, scales)

  drawAxes(frame)
  drawLines(frame)
  if (input.reveal < 1) return
  if (cursor !== null && cursor >= window.start && cursor <= window.end) drawCursor(frame, cursor)
  else drawLatestValues(frame)
  drawLiveDots(frame)
}
