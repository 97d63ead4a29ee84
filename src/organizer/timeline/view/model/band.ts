/** The stretch of the timeline that is drawn, in pixels from its top. */
export interface Band {
  fromPx: number
  toPx: number
}

export const NOTHING: Band = { fromPx: 0, toPx: 0 }
const EVERYTHING: Band = { fromPx: -Number.MAX_VALUE, toPx: Number.MAX_VALUE }

/** The screen with half of one on each side; it stays the same while scrolling within half a screen. */
export function bandAround(topPx: number, heightPx: number): Band {
  if (heightPx === 0) return EVERYTHING
  const step = heightPx / 2
  const first = Math.floor(topPx / step) * step
  return { fromPx: first - step, toPx: first + 2 * step + heightPx }
}

export const isSameBand = (a: Band, b: Band) => a.fromPx === b.fromPx && a.toPx === b.toPx

export const middleOf = ({ fromPx, toPx }: Band) => (fromPx + toPx) / 2

export const isInBand = ({ fromPx, toPx }: Band, topPx: number, heightPx = 0) =>
  topPx + heightPx >= fromPx && topPx <= toPx
