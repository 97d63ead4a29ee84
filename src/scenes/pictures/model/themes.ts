/**
 * Holds the named colour themes and turns a colour triple into a CSS colour. Each theme has its
 * own primary and secondary colours, while the accent is the same for all.
 */
export type Rgb = readonly [red: number, green: number, blue: number]

export interface ColorTheme {
  name: string
  primary: Rgb
  secondary: Rgb
  accent: Rgb
}

const theme = (name: string, primary: Rgb, secondary: Rgb): ColorTheme => ({
  name,
  primary,
  secondary,
  accent: [68, 68, 65],
})

const GREEN = theme("green", [29, 158, 117], [93, 202, 165])

const COLOR_THEMES: readonly ColorTheme[] = [
  GREEN,
  theme("orange", [249, 115, 22], [245, 158, 11]),
  theme("violet", [139, 92, 246], [167, 139, 250]),
  theme("cyan", [6, 182, 212], [56, 189, 248]),
  theme("rose", [244, 63, 94], [251, 113, 133]),
  theme("christmas", [200, 55, 55], [45, 145, 80]),
]

/**
 * Names must match exactly; an unknown or undefined one gives green, so callers always get a
 * theme.
 */
export const colorThemeOf = (name: string | undefined) =>
  COLOR_THEMES.find((theme) => theme.name === name) ?? GREEN

export const rgba = ([red, green, blue]: Rgb, alpha: number) =>
  `rgba(${red},${green},${blue},${alpha})`
