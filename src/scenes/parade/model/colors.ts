export interface ParadePalette {
  /** Of the silhouettes themselves. */
  primary: string
  secondary: string
  /** Of what is cut out of them: windows, hubs, eyes. */
  background: string
}

export const PARADE_PALETTE: ParadePalette = {
  primary: "rgba(115, 109, 126, 0.5)",
  secondary: "rgba(115, 109, 126, 0.35)",
  background: "#a8a3b0",
}

/** A figure is drawn in solid colours and laid down as one, see-through as a whole. */
export interface EntityColors extends ParadePalette {
  alpha: number
}

interface Rgba {
  channels: [number, number, number]
  alpha: number
}

function parseColor(color: string): Rgba | undefined {
  const numbers = /^rgba?\(([^)]+)\)$/
    .exec(color.trim())?.[1]
    ?.match(/[\d.]+/g)
    ?.map(Number)
  const [red, green, blue, alpha = 1] = numbers ?? []
  if (red === undefined || green === undefined || blue === undefined) return
  return { channels: [red, green, blue], alpha }
}

function lumaOf(color: string): number {
  const [red, green, blue] = parseColor(color)?.channels ?? [127.5, 127.5, 127.5]
  return (0.299 * red + 0.587 * green + 0.114 * blue) / 255
}

const within = (value: number, most: number) => Math.min(most, Math.max(0, value))

/** No two passers-by are of quite the same grey. */
export function colorsOfEntity(palette: ParadePalette, random: () => number): EntityColors {
  const isBright = lumaOf(palette.primary) > 0.5
  const lighter = isBright ? -0.04 + 0.26 * random() : -0.2 + 0.26 * random()
  const denser = isBright ? -0.05 + 0.25 * random() : -0.1 + 0.2 * random()
  const parsed = parseColor(palette.primary)
  if (!parsed) return { ...palette, alpha: 1 }
  const channels = parsed.channels.map((value) => within(value + Math.round(255 * lighter), 255))
  return {
    ...palette,
    primary: `rgb(${channels.join(", ")})`,
    alpha: within(parsed.alpha + denser, 1),
  }
}
