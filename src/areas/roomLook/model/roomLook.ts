/**
 * Holds the styles and hologram colours an overview room can have, with guards that test unknown
 * values against these same lists. The style type is derived from this list, so a style added here
 * widens both the type and its guard.
 */
export const OVERVIEW_ROOM_STYLES = ["hologram", "realistic"] as const
export type OverviewRoomStyle = (typeof OVERVIEW_ROOM_STYLES)[number]
export const DEFAULT_OVERVIEW_ROOM_STYLE: OverviewRoomStyle = "hologram"

export type Rgb = readonly [r: number, g: number, b: number]

export interface HologramColor {
  id: string
  main: Rgb
  glow: Rgb
}

/**
 * The tuple type demands at least one colour, so the first entry can be read without a check for
 * undefined.
 */
export const OVERVIEW_HOLOGRAM_COLORS: readonly [HologramColor, ...HologramColor[]] = [
  { id: "logo", main: [239, 77, 104], glow: [249, 160, 63] },
  { id: "emerald", main: [16, 185, 129], glow: [52, 211, 153] },
  { id: "cyan", main: [6, 182, 212], glow: [103, 232, 249] },
  { id: "violet", main: [139, 92, 246], glow: [196, 181, 253] },
  { id: "amber", main: [217, 119, 6], glow: [252, 211, 77] },
]
/**
 * Has to be the id of a colour above; the compiler doesn't check that link.
 */
export const DEFAULT_OVERVIEW_HOLOGRAM_COLOR = "logo"

export function isOverviewRoomStyle(value: unknown): value is OverviewRoomStyle {
  return OVERVIEW_ROOM_STYLES.includes(value as OverviewRoomStyle)
}

export function isOverviewHologramColor(value: unknown): value is string {
  return OVERVIEW_HOLOGRAM_COLORS.some(({ id }) => id === value)
}

/**
 * Turns [239, 77, 104] into "rgb(239, 77, 104)".
 */
export function rgbCss([r, g, b]: Rgb): string {
  return `rgb(${r}, ${g}, ${b})`
}
