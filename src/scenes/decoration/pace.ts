const LATE_MS = 40
const REST = 4
const LONGEST_REST_MS = 1000

/**
 * Asked in every frame, tells whether a picture may be drawn in it. After a late frame the page has
 * the next ones for itself: what only pleases must not hold up a reading or a press.
 */
export function createPace(): (now: number) => boolean {
  let previous: number | undefined
  let restsUntil: number | undefined
  return (now) => {
    const took = now - (previous ?? now)
    previous = now
    if (restsUntil !== undefined) {
      if (now < restsUntil) return false
      // However busy the page stays, the picture moves now and then.
      restsUntil = undefined
      return true
    }
    if (took <= LATE_MS) return true
    restsUntil = now + Math.min(LONGEST_REST_MS, REST * took)
    return false
  }
}
