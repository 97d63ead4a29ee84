import { lazyPart } from "@/core/lazy"

export { PresetsProvider, usePresetsContext } from "./context"
export { PresetsCard } from "./PresetsCard"
export { RefusedPreset } from "./RefusedPreset"

export const PresetPreview = lazyPart(() => import("./PresetPreview").then((m) => m.PresetPreview))
