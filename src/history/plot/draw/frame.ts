import { type ChartInput, type ChartLine, type Plot, plotOf } from "../model/chartInput"
import type { FamilyScales, Scale } from "../model/scales"

export const AXIS_FONT = "500 10px Roboto, system-ui, sans-serif"
export const TAG_FONT = "600 10px Roboto, system-ui, sans-serif"

export interface ScaledLine extends ChartLine {
  y: (value: number) => number
}

/** One drawing, with what all its parts measure by. */
export interface Frame {
  ctx: CanvasRenderingContext2D
  input: ChartInput
  plot: Plot
  scales: FamilyScales
  /** The lines that have something to show in the window. */
  lines: readonly ScaledLine[]
  x: (time: number) => number
  /** A line one device pixel wide is only sharp in the middle of that pixel. */
  snap: (position: number) => number
}

export function frameOf(
  ctx: CanvasRenderingContext2D,
  input: ChartInput,
  scales: FamilyScales,
): Frame {
  const plot = plotOf(input)
  const { start, end } = input.window
  const ratio = input.pixelRatio
  return {
    ctx,
    input,
    plot,
    scales,
    lines: input.lines.flatMap((line) => {
      const scale = scales.get(line.family)
      return scale ? [{ ...line, y: (value: number) => heightOf(scale, plot, value) }] : []
    }),
    x: (time) => plot.left + ((time - start) / (end - start)) * plot.width,
    snap: (position) => (Math.floor(position * ratio) + 0.5) / ratio,
  }
}

export function heightOf({ lo, hi }: Scale, plot: Plot, value: number): number {
  return plot.bottom - ((value - lo) / (hi - lo || 1)) * plot.height
}

export function strokeLine(
  ctx: CanvasRenderingContext2D,
  from: readonly [x: number, y: number],
  to: readonly [x: number, y: number],
) {
  ctx.beginPath()
  ctx.moveTo(...from)
  ctx.lineTo(...to)
  ctx.stroke()
}

export function fillDisc(
  ctx: CanvasRenderingContext2D,
  [x, y]: readonly [x: number, y: number],
  radius: number,
  color: string,
) {
  ctx.fillStyle = color
  ctx.beginPath()
  ctx.arc(x, y, radius, 0, Math.PI * 2)
  ctx.fill()
}

/** A dot of a line's colour, set off from what lies under it. */
export function drawDot(frame: Frame, at: readonly [x: number, y: number], color: string) {
  const { ctx, input } = frame
  fillDisc(ctx, at, 3.5, color)
  ctx.strokeStyle = input.theme.surface
  ctx.lineWidth = 1.5
  ctx.stroke()
}
