import { lazy } from "react"

export const CO2Tab = lazy(async () => ({ default: (await import("./CO2Tab")).CO2Tab }))
export const FanTab = lazy(async () => ({ default: (await import("./FanTab")).FanTab }))

/** The cards alone, for a read-only look at values that aren't the controller's. */
export const Co2Cards = lazy(async () => ({ default: (await import("./Co2Cards")).Co2Cards }))
export const FanCards = lazy(async () => ({ default: (await import("./FanCards")).FanCards }))
