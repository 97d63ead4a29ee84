import type { ChartPoint } from "@/history/lines"
import { inkOn, withOpacity } from "../model/colors"
import { isLive, latestIn, pointAtTime } from "../model/points"
import { spreadTagPositions } from "../model/tagPositions"
import { formatCursorTime } from "../model/timeTicks"
import { drawDot, type Frame, fillDisc, type ScaledLine, strokeLine, TAG_FONT } from "./frame"

const TAG_HEIGHT = 16
const TAG_RADIUS = 4
const GUIDED_LINES = 2

interface Reading {
  line: ScaledLine
  point: ChartPoint
}

function readingsBy(frame: Frame, pick: (line: ScaledLine) => ChartPoint | null): Reading[] {
  return frame.lines.flatMap((line) => {
    const point = pick(line)
    return point ? [{ line, point }] : []
  })
}

const latestReadings = (frame: Frame) =>
  readingsBy(frame, ({ points }) => latestIn(points, frame.input.window))

export function drawLatestValues(frame: Frame) {
  const { ctx, input, plot, x, snap } = frame
  const readings = latestReadings(frame)
  if (input.lines.length <= GUIDED_LINES) {
    ctx.lineWidth = 1 / input.pixelRatio
    ctx.setLineDash([3, 3])
    for (const { line, point } of readings) {
      const y = snap(line.y(point.v))
      ctx.strokeStyle = withOpacity(line.color, 0.7)
      strokeLine(ctx, [x(point.t), y], [plot.right, y])
    }
    ctx.setLineDash([])
  }
  drawValueTags(frame, readings)
}

export function drawCursor(frame: Frame, cursor: number) {
  const { ctx, input, plot, x, snap } = frame
  const at = snap(x(cursor))
  ctx.strokeStyle = withOpacity(input.theme.ink, 0.9)
  ctx.lineWidth = 1 / input.pixelRatio
  ctx.setLineDash([4, 3])
  strokeLine(ctx, [at, plot.top], [at, plot.bottom])
  ctx.setLineDash([])

  const readings = readingsBy(frame, ({ points }) => pointAtTime(points, cursor, input))
  for (const { line, point } of readings) drawDot(frame, [x(cursor), line.y(point.v)], line.color)
  drawValueTags(frame, readings)
  drawTimeTag(frame, cursor)
}

function drawValueTags(frame: Frame, readings: readonly Reading[]) {
  const { ctx, input, plot } = frame
  const heights = spreadTagPositions(
    readings.map(({ line, point }) => line.y(point.v)),
    plot.top + TAG_HEIGHT / 2,
    plot.bottom - TAG_HEIGHT / 2,
  )
  ctx.font = TAG_FONT
  ctx.textAlign = "left"
  ctx.textBaseline = "middle"
  readings.forEach(({ line, point }, index) => {
    const text = input.formatValue(line, point.v)
    const left = plot.right + 2
    const width = Math.min(ctx.measureText(text).width + 10, input.width - 1 - left)
    const y = heights[index]!
    fillTag(frame, { left, top: y - TAG_HEIGHT / 2, width, color: line.color })
    ctx.fillStyle = inkOn(line.color)
    ctx.fillText(text, left + 5, y)
  })
}

function drawTimeTag(frame: Frame, cursor: number) {
  const { ctx, input, plot, x } = frame
  const text = formatCursorTime(cursor, input.window, input.locale)
  ctx.font = TAG_FONT
  const width = ctx.measureText(text).width + 12
  const left = Math.max(plot.left, Math.min(plot.right - width, x(cursor) - width / 2))
  const top = input.height - 19
  fillTag(frame, { left, top, width, color: input.theme.tag })
  ctx.fillStyle = input.theme.tagInk
  ctx.textAlign = "center"
  ctx.textBaseline = "middle"
  ctx.fillText(text, left + width / 2, top + TAG_HEIGHT / 2)
}

interface Tag {
  left: number
  top: number
  width: number
  color: string
}

function fillTag({ ctx }: Frame, { left, top, width, color }: Tag) {
  ctx.fillStyle = color
  ctx.beginPath()
  ctx.roundRect(left, top, width, TAG_HEIGHT, TAG_RADIUS)
  ctx.fill()
}

export function drawLiveDots(frame: Frame) {
  const { ctx, input, x } = frame
  for (const { line, point } of latestReadings(frame)) {
    if (!isLive(point, input)) continue
    const at = [x(point.t), line.y(point.v)] as const
    fillDisc(ctx, at, 3.5 + 8 * input.pulse, withOpacity(line.color, 0.35 * (1 - input.pulse)))
    drawDot(frame, at, line.color)
  }
}
