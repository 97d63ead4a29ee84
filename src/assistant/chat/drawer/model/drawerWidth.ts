const AI_DRAWER_MIN_WIDTH = 320
const AI_DRAWER_MAX_FRACTION = 0.9

export function clampDrawerWidth(width: number, windowWidth: number): number {
  const widest = Math.round(windowWidth * AI_DRAWER_MAX_FRACTION)
  return Math.max(AI_DRAWER_MIN_WIDTH, Math.min(widest, width))
}

/** The same limits for a stored width, which may come from a window of another size. */
export const drawerWidthStyle = (width: number) =>
  `clamp(${AI_DRAWER_MIN_WIDTH}px, ${width}px, ${AI_DRAWER_MAX_FRACTION * 100}vw)`
