import type { RoomDecoration } from "@/places/layout"

export interface PlanSize {
  width: number
  height: number
}

export const DESKTOP_PLAN_WIDTH = 1200
export const DESKTOP_PLAN_HEIGHT = 750

/** Lower bound of the editor's size step, the same as of a stored decoration. */
export const MIN_DECORATION_SCALE = 0.5

/** Side of a decoration's picture in plan units, before its own scale. */
export const DECORATION_SIZE = 64

export const SAFE_AREA_TOP = "env(safe-area-inset-top, 0px)"
export const SAFE_AREA_BOTTOM = "env(safe-area-inset-bottom, 0px)"
export const SAFE_AREA_LEFT = "env(safe-area-inset-left, 0px)"
export const SAFE_AREA_RIGHT = "env(safe-area-inset-right, 0px)"

export function sortDecorationsByZ(decorations: readonly RoomDecoration[]): RoomDecoration[] {
  return [...decorations].sort((a, b) => a.z - b.z)
}

const EDITOR_BARS = 196
const SIDE_MARGIN = 24

/** Upright whatever way the phone is held, or turning it would move what was placed. */
export function planSizeForScreen(screen: PlanSize): PlanSize {
  const short = Math.min(screen.width, screen.height)
  const long = Math.max(screen.width, screen.height)
  return {
    width: Math.max(280, Math.round(short - SIDE_MARGIN)),
    height: Math.max(360, Math.round(long - EDITOR_BARS)),
  }
}
