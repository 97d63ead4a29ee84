export const areaBackgroundPath = (areaId: string) => `areas/${areaId}/bg.jpg`

export const areaOverviewDir = (areaId: string) => `areas/${areaId}/overview`

/** Named after the model's SHA-256, so that a new model never replaces one being read. */
export const areaOverviewFileName = (glbSha256: string) => `sala-${glbSha256.slice(0, 12)}.glb`

export const isAreaOverviewModel = (name: string) => /^sala-[0-9a-f]{12}\.glb$/.test(name)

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
