type Rgb = readonly [red: number, green: number, blue: number]

function readColor(text: string): Rgb | null {
  if (/^#[0-9a-f]{6}$/i.test(text)) {
    const value = Number.parseInt(text.slice(1), 16)
    return [value >> 16, (value >> 8) & 255, value & 255]
  }
  const parts = /^rgba?\(([^)]+)\)$/.exec(text)?.[1]?.split(",").slice(0, 3).map(Number)
  return parts?.length === 3 && parts.every(Number.isFinite) ? (parts as unknown as Rgb) : null
}

/** Replaces any opacity that the colour had. */
export function withOpacity(color: string, opacity: number): string {
  const rgb = readColor(color)
  return rgb ? `rgba(${rgb.join(",")},${Math.min(1, Math.max(0, opacity))})` : color
}

/** Dark on light colours and white on dark ones. */
export function inkOn(color: string): string {
  const [red, green, blue] = readColor(color) ?? [0, 0, 0]
  return (0.299 * red + 0.587 * green + 0.114 * blue) / 255 > 0.6 ? "#141216" : "#ffffff"
}

export function rotateHue(color: string, degrees: number): string {
  const rgb = readColor(color)
  if (!rgb) return color
  const [red, green, blue] = rgb.map((part) => part / 255) as [number, number, number]
  const most = Math.max(red, green, blue)
  const spread = most - Math.min(red, green, blue)
  if (spread === 0) return color.toLowerCase()
  const sector =
    most === red
      ? (green - blue) / spread
      : most === green
        ? 2 + (blue - red) / spread
        : 4 + (red - green) / spread
  const hue = (((sector * 60 + degrees) % 360) + 360) % 360
  const lightness = most - spread / 2

  // Turning the hue keeps the distance between the strongest and the weakest part.
  const part = (offset: number) => {
    const place = (offset + hue / 30) % 12
    return lightness - (spread / 2) * Math.max(-1, Math.min(place - 3, 9 - place, 1))
  }
  const hex = [part(0), part(8), part(4)].map((value) =>
    Math.round(value * 255)
      .toString(16)
      .padStart(2, "0"),
  )
  return `#${hex.join("")}`
}
