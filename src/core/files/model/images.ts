export function imageTypeOf(path: string): string {
  switch (path.slice(path.lastIndexOf(".") + 1).toLowerCase()) {
    case "png":
      return "image/png"
    case "webp":
      return "image/webp"
    default:
      return "image/jpeg"
  }
}

/** Makes an image smaller where needed, never larger. */
export function scaledSize(width: number, height: number, longestSide: number) {
  const factor = Math.min(1, longestSide / Math.max(width, height))
  const scaled = (side: number) => Math.max(1, Math.round(side * factor))
  return { width: scaled(width), height: scaled(height) }
}
