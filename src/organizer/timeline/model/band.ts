/** The stretch of the timeline that is drawn, in pixels from its top. */
export interface Band {
  fromPx: number
  toPx: number
}

export const EVERYTHING: Band = { fromPx: Number.NEGATIVE_INFINITY, toPx: Number.POSITIVE_INFINITY }

/** The screen with half of one on each side; it stays the same while scrolling within half a screen. */
export function bandAround(topPx: number, heightPx: number): Band {
  if (heightPx === 0) return EVERYTHING
  const step = heightPx / 2
  const first = Math.floor(topPx / step) * step
  return { fromPx: first - step, toPx: first + 2 * step + heightPx }
}

/** Just what is seen, for the first drawing at another scale. */
export const bandOfScreen = (topPx: number, heightPx: number): Band =>
  heightPx === 0 ? EVERYTHING : { fromPx: topPx, toPx: topPx + heightPx }

export const isInBand = ({ fromPx, toPx }: Band, topPx: number, heightPx = 0) =>
  topPx + heightPx >= fromPx && topPx <= toPx
