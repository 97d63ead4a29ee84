export interface VenationColors {
  /** The three parts, separated by blanks. */
  rgb: string
  isDark: boolean
}

export function readVenationColors(element: Element): VenationColors {
  const style = getComputedStyle(element)
  return {
    rgb: style.getPropertyValue("--venation-color").trim() || "28 26 30",
    isDark:
      style.getPropertyValue("--venation-is-dark").trim() === "1" ||
      document.documentElement.classList.contains("dark"),
  }
}

export const plainColor = ({ rgb }: VenationColors, alpha: number) => `rgb(${rgb} / ${alpha})`

/** By day the veins slowly change between the browns of an autumn leaf. */
export function venationStrokeColor(colors: VenationColors, t: number, alpha: number): string {
  if (colors.isDark) return plainColor(colors, alpha)
  const hue = 30 + 30 * Math.sin((2 * Math.PI * t) / 360)
  return `hsla(${hue.toFixed(1)}, 20%, 10%, ${alpha})`
}
