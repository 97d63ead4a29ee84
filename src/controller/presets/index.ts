import { lazy } from "react"

export type { ControllerPreset } from "./api"
export { PresetsProvider, usePresetsContext } from "./context"
export { PresetsCard, type PresetsCardProps } from "./PresetsCard"
export { isTabDirty } from "./tabDirty"

export const PresetPreview = lazy(async () => ({
  default: (await import("./PresetPreview")).PresetPreview,
}))
