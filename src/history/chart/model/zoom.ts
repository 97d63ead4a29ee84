import type { TimeWindow } from "@/history/lines"

export const MIN_ZOOM_MS = 2 * 3_600_000

interface Zoom {
  bounds: TimeWindow
  /** The share of the view that stays in its place. */
  anchor: number
  factor: number
  minSpan: number
}

const spanOf = ({ start, end }: TimeWindow) => end - start

/** Null: the view has grown to all there is. */
export function zoomWindow(view: TimeWindow, zoom: Zoom): TimeWindow | null {
  const { bounds, factor, minSpan } = zoom
  const full = spanOf(bounds)
  const span = Math.min(full, Math.max(minSpan, spanOf(view) * factor))
  if (span >= full) return null
  const anchor = Math.min(1, Math.max(0, zoom.anchor))
  return within(bounds, view.start + anchor * (spanOf(view) - span), span)
}

export function panWindow(view: TimeWindow, bounds: TimeWindow, shiftMs: number): TimeWindow {
  return within(bounds, view.start + shiftMs, spanOf(view))
}

function within(bounds: TimeWindow, wanted: number, span: number): TimeWindow {
  const start = Math.max(bounds.start, Math.min(bounds.end - span, wanted))
  return { start, end: start + span }
}
