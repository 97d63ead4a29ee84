import { lazy } from "react"

export { PresetsProvider, usePresetsContext } from "./context"
export { PresetsCard } from "./PresetsCard"
export { isTabDirty } from "./tabDirty"

export const PresetPreview = lazy(async () => ({
  default: (await import("./PresetPreview")).PresetPreview,
}))
