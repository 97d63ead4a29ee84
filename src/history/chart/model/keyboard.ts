import type { ChartChange, Surface } from "./gesture"
import { zoomWindow } from "./zoom"

/** Presses from one end of the chart to the other. */
const STEPS = 96
const STEPS_BY_KEY: Record<string, number> = {
  ArrowLeft: -1,
  ArrowRight: 1,
  PageDown: -STEPS / 8,
  PageUp: STEPS / 8,
}

export function keyStep(key: string, cursor: number | null, surface: Surface): ChartChange | null {
  const { window, bounds, minSpan } = surface
  const { start, end } = window
  const at = cursor ?? end
  const steps = STEPS_BY_KEY[key]
  if (steps) {
    const time = at + (steps * (end - start)) / STEPS
    return { kind: "cursor", at: Math.min(end, Math.max(start, time)) }
  }
  if (key === "Home") return { kind: "cursor", at: start }
  if (key === "End") return { kind: "cursor", at: end }
  if (key === "Escape" && cursor !== null) return { kind: "cursor", at: null }
  if (key !== "+" && key !== "-") return null
  const anchor = (at - start) / (end - start)
  const factor = key === "+" ? 0.5 : 2
  return { kind: "view", view: zoomWindow(window, { bounds, anchor, factor, minSpan }) }
}
