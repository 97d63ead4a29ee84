export type { ControllerPreset } from "./api"
export { PresetsProvider, usePresetsContext } from "./context"
export { PresetsCard } from "./PresetsCard"
export { RefusedPreset } from "./RefusedPreset"
