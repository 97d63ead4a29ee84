export const SHOPS_PANEL_DEFAULT_WIDTH = 780
export const SHOPS_PANEL_MIN_WIDTH = 390
export const SHOPS_PANEL_MAX_WIDTH = 900

/** The panel lies at the right: dragging its edge to the left widens it. */
export function panelWidth(from: { x: number; width: number }, x: number): number {
  const width = from.width + (from.x - x)
  return Math.min(SHOPS_PANEL_MAX_WIDTH, Math.max(SHOPS_PANEL_MIN_WIDTH, width))
}
