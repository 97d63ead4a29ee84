import { telemetryFieldsOf } from "@/areas/stage"

export type CanvasValue = number | boolean
export type CanvasValues = Readonly<Record<string, unknown>>

export const CANVAS_STALE_MS = 60_000
export const CANVAS_EXPIRED_MS = 24 * 60 * 60_000

export interface Freshness {
  stale: boolean
  expired: boolean
}

/** Without any reading a value is neither stale nor expired: it is simply not there yet. */
export function freshnessOf(lastReadingAt: number, now: number): Freshness {
  const age = lastReadingAt > 0 ? now - lastReadingAt : 0
  return { stale: age > CANVAS_STALE_MS, expired: age > CANVAS_EXPIRED_MS }
}

export function readCanvasValue(
  values: CanvasValues | undefined,
  metricKey: string,
): CanvasValue | undefined {
  return telemetryFieldsOf(metricKey)
    .map((field) => values?.[field])
    .find((value) => typeof value === "number" || typeof value === "boolean")
}

/** By device key the time of its newest reading; the store's keys are device key, "::", field. */
export function newestReadings(
  byKey: Readonly<Record<string, { ts: number }>>,
): Record<string, number> {
  const newest: Record<string, number> = {}
  for (const [key, { ts }] of Object.entries(byKey)) {
    const device = key.slice(0, key.lastIndexOf("::"))
    newest[device] = Math.max(newest[device] ?? 0, ts)
  }
  return newest
}
