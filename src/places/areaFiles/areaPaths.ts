export const areaBackgroundPath = (areaId: string) => `areas/${areaId}/bg.jpg`

export const areaOverviewDir = (areaId: string) => `areas/${areaId}/overview`

/** Named after the model's SHA-256, so that a new model never replaces one being read. */
export const areaOverviewFileName = (glbSha256: string) => `sala-${glbSha256.slice(0, 12)}.glb`

export const isAreaOverviewModel = (name: string) => /^sala-[0-9a-f]{12}\.glb$/.test(name)
