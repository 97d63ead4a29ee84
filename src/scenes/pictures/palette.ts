import { type ColorTheme, colorThemeOf, rgba } from "./model/themes"

// One background is shown at a time, so its colours are the same for all that is drawn in it.
let active = colorThemeOf("green")

export const getActiveTheme = () => active

export function setActiveTheme(theme: ColorTheme): void {
  active = theme
}

export const scenePalette = {
  primaryStroke: (alpha: number) => rgba(active.primary, alpha),
  secondaryStroke: (alpha: number) => rgba(active.secondary, alpha),
  accentStroke: (alpha: number) => rgba(active.accent, alpha),
}

/** Stars and the like come in two colours: 0 is the primary, 1 the secondary one. */
export const hueStroke = (hue: number, alpha: number) =>
  rgba(hue === 1 ? active.secondary : active.primary, alpha)
