/**
 * Limits a drawer's width to 90% of the window, with 320 as the floor.
 */
const AI_DRAWER_MIN_WIDTH = 320
const AI_DRAWER_MAX_FRACTION = 0.9

export function clampDrawerWidth(width: number, windowWidth: number): number {
  const widest = Math.round(windowWidth * AI_DRAWER_MAX_FRACTION)
  // The floor wins in narrow windows: at 300 the widest is 270, yet the result is 320.
  return Math.max(AI_DRAWER_MIN_WIDTH, Math.min(widest, width))
}
