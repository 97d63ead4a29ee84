const CANVAS_STALE_MS = 60_000
const CANVAS_EXPIRED_MS = 24 * 60 * 60_000

export interface Freshness {
  stale: boolean
  expired: boolean
}

/** Without any reading a value is neither stale nor expired: it is simply not there yet. */
export function freshnessOf(lastReadingAt: number, now: number): Freshness {
  // A time in the future comes from before the clock was set back: such a value is no fresh one.
  const age = lastReadingAt > 0 ? Math.abs(now - lastReadingAt) : 0
  return { stale: age > CANVAS_STALE_MS, expired: age > CANVAS_EXPIRED_MS }
}
