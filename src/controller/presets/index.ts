import { lazyPart } from "@/core/lazy"

export { PresetsProvider, usePresetsContext } from "./context"
export { PresetsCard } from "./PresetsCard"
export { isTabDirty } from "./tabDirty"

export const PresetPreview = lazyPart(() => import("./PresetPreview").then((m) => m.PresetPreview))
