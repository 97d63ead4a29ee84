import { type KeyboardEvent, useEffect, useRef, useState } from "react"
import type { TimeWindow } from "@/history/lines"
import type { ChartInput, ChartLine } from "@/history/plot"
import { useMotionAllowed } from "@/live/views"
import { ChartPainter } from "./chartPainter"
import { keyStep } from "./model/keyboard"
import { useChartGestures } from "./useChartGestures"

interface HistoryChartCanvasProps {
  lines: readonly ChartLine[]
  window: TimeWindow
  /** Zooming and panning never leave them. */
  bounds: TimeWindow
  isZoomed: boolean
  minSpan: number
  locale: string
  formatAxis: ChartInput["formatAxis"]
  formatValue: ChartInput["formatValue"]
  cursor: number | null
  onCursor: (time: number | null) => void
  onView: (view: TimeWindow | null) => void
  height?: number
  ariaLabel: string
  /** What the chart reads at the cursor, or now. */
  valueText: string
  dark: boolean
}

export function HistoryChartCanvas(props: HistoryChartCanvasProps) {
  const { lines, window, bounds, isZoomed, minSpan, locale, formatAxis, formatValue } = props
  const { cursor, onCursor, onView, height = 262, ariaLabel, valueText, dark } = props
  const box = useRef<HTMLDivElement>(null)
  const canvas = useRef<HTMLCanvasElement>(null)
  const [width, setWidth] = useState(0)
  const motion = useMotionAllowed()
  const surface = { width, window, bounds, minSpan, isZoomed }
  const { handlers, isHeld } = useChartGestures(canvas, surface, { onCursor, onView })

  useEffect(() => {
    const element = box.current
    if (!element) return
    const measure = () => setWidth(element.clientWidth)
    measure()
    const observer = new ResizeObserver(measure)
    observer.observe(element)
    return () => observer.disconnect()
  }, [])

  const painter = useRef<ChartPainter | null>(null)
  const held = useRef(isHeld)
  held.current = isHeld
  useEffect(() => {
    if (!canvas.current) return
    const created = new ChartPainter(canvas.current, () => held.current())
    painter.current = created
    return () => created.stop()
  }, [])
  useEffect(() => {
    const picture = { width, height, lines, window, locale, cursor, formatAxis, formatValue }
    painter.current?.show({ ...picture, dark, motion })
  }, [width, height, lines, window, locale, cursor, formatAxis, formatValue, dark, motion])

  const onKeyDown = (event: KeyboardEvent) => {
    const change = keyStep(event.key, cursor, surface)
    if (!change) return
    event.preventDefault()
    if (change.kind === "cursor") onCursor(change.at)
    else onView(change.view)
  }

  return (
    <div
      ref={box}
      role="slider"
      tabIndex={0}
      aria-label={ariaLabel}
      aria-valuemin={window.start}
      aria-valuemax={window.end}
      aria-valuenow={cursor ?? window.end}
      aria-valuetext={valueText}
      onKeyDown={onKeyDown}
      onBlur={() => onCursor(null)}
      className="rounded-lg focus-visible:-outline-offset-2"
    >
      <canvas
        ref={canvas}
        data-testid="ombrichart-canvas"
        role="img"
        aria-label={ariaLabel}
        style={{ width: "100%", height }}
        className="block cursor-crosshair touch-pan-y select-none"
        {...handlers}
      />
    </div>
  )
}
