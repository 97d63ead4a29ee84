import { ageOf } from "@/core/clock"

const CANVAS_STALE_MS = 60_000
const CANVAS_EXPIRED_MS = 24 * 60 * 60_000

export interface Freshness {
  stale: boolean
  expired: boolean
}

/** Without any reading a value is neither stale nor expired: it is simply not there yet. */
export function freshnessOf(lastReadingAt: number, now: number): Freshness {
  const age = lastReadingAt > 0 ? ageOf(lastReadingAt, now) : 0
  return { stale: age > CANVAS_STALE_MS, expired: age > CANVAS_EXPIRED_MS }
}
