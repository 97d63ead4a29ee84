import { lazy } from "react"

export const ExitsTab = lazy(async () => ({ default: (await import("./ExitsTab")).ExitsTab }))
export const ExitsPreview = lazy(async () => ({
  default: (await import("./ExitsPreview")).ExitsPreview,
}))
