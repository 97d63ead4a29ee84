import { lazy } from "react"

export const GeneralTab = lazy(async () => ({ default: (await import("./GeneralTab")).GeneralTab }))
export const GeneralPreview = lazy(async () => ({
  default: (await import("./GeneralPreview")).GeneralPreview,
}))
