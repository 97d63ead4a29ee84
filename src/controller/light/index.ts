import { lazy } from "react"

export const LightTab = lazy(async () => ({ default: (await import("./LightTab")).LightTab }))

/** The cards alone, for a read-only look at values that aren't the controller's. */
export const LightCards = lazy(async () => ({ default: (await import("./LightCards")).LightCards }))
