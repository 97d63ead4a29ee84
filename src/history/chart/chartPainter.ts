import { serviceNow } from "@/core/clock"
import type { TimeWindow } from "@/history/lines"
import {
  CHART_THEMES,
  type ChartInput,
  intervalCount,
  isLive,
  latestIn,
  plotOf,
  renderHistoryChart,
  scalesForView,
} from "@/history/plot"
import { approach, easedShare, hasArrived, type Shown } from "./model/motion"

const REVEAL_MS = 520
const PULSE_MS = 1800
const STILL_PULSE = 0.4
const WINDOW_EASE_MS = 70
const SCALE_EASE_MS = 90
const LONGEST_FRAME_MS = 50

export interface Picture
  extends Pick<
    ChartInput,
    "width" | "height" | "lines" | "window" | "locale" | "cursor" | "formatAxis" | "formatValue"
  > {
  dark: boolean
  motion: boolean
}

/** Draws the chart whenever something changes, and for as long as something moves. */
export class ChartPainter {
  readonly #canvas: HTMLCanvasElement
  /** The view follows the fingers exactly, and glides everywhere else. */
  readonly #isHeld: () => boolean
  #picture: Picture | null = null
  #shown: Shown | null = null
  #revealedAt = 0
  #frame = 0
  #lastFrameAt = 0

  constructor(canvas: HTMLCanvasElement, isHeld: () => boolean) {
    this.#canvas = canvas
    this.#isHeld = isHeld
  }

  show(picture: Picture) {
    const lineIds = (of: Picture | null) =>
      of?.lines.flatMap(({ id, points }) => (points.length > 0 ? [id] : [])).join() ?? ""
    if (lineIds(picture) !== lineIds(this.#picture)) this.#revealedAt = performance.now()
    this.#picture = picture
    this.#frame ||= requestAnimationFrame(this.#paint)
  }

  stop() {
    cancelAnimationFrame(this.#frame)
    this.#frame = 0
    this.#picture = null
  }

  readonly #paint = (at: number) => {
    this.#frame = 0
    const picture = this.#picture
    const ctx = this.#canvas.getContext("2d")
    if (!picture || !ctx || picture.width <= 0) return
    const elapsed = Math.min(LONGEST_FRAME_MS, Math.max(0, at - this.#lastFrameAt))
    this.#lastFrameAt = at

    const input = { ...picture, now: serviceNow() }
    const reveal = picture.motion ? revealAt((at - this.#revealedAt) / REVEAL_MS) : 1
    const isPulsing = picture.motion && reveal === 1 && hasLiveLine(input)
    const target = targetOf(picture)
    this.#shown = approach(this.#shown, target, this.#shares(picture, elapsed))

    const pixelRatio = fitToScreen(this.#canvas, ctx, picture)
    renderHistoryChart(ctx, {
      ...input,
      ...this.#shown,
      pixelRatio,
      reveal,
      theme: CHART_THEMES[picture.dark ? "dark" : "light"],
      pulse: isPulsing ? (at % PULSE_MS) / PULSE_MS : STILL_PULSE,
    })
    if (isPulsing || reveal < 1 || !hasArrived(this.#shown, target)) {
      this.#frame ||= requestAnimationFrame(this.#paint)
    }
  }

  #shares({ motion }: Picture, elapsed: number) {
    const ease = (ms: number) => easedShare(elapsed, motion ? ms : 0)
    return { window: this.#isHeld() ? 1 : ease(WINDOW_EASE_MS), scales: ease(SCALE_EASE_MS) }
  }
}

function revealAt(share: number): number {
  return 1 - (1 - Math.min(1, Math.max(0, share))) ** 3
}

function targetOf({ lines, window, width, height }: Picture): Shown {
  return { window, scales: scalesForView(lines, window, intervalCount(plotOf({ width, height }))) }
}

function hasLiveLine(input: Picture & { now: number; window: TimeWindow }): boolean {
  return input.lines.some(({ points }) => isLive(latestIn(points, input.window), input))
}

/** Gives the canvas one pixel for each of the screen's, and lets it be drawn on in CSS pixels. */
function fitToScreen(
  canvas: HTMLCanvasElement,
  ctx: CanvasRenderingContext2D,
  { width, height }: Picture,
): number {
  const ratio = window.devicePixelRatio || 1
  const [wide, high] = [Math.round(width * ratio), Math.round(height * ratio)]
  if (canvas.width !== wide) canvas.width = wide
  if (canvas.height !== high) canvas.height = high
  ctx.setTransform(ratio, 0, 0, ratio, 0, 0)
  return ratio
}
