export { AppliedPreset } from "./AppliedPreset"
export type { ControllerPreset } from "./api"
export { PresetsProvider, usePresetsContext } from "./context"
export { PresetsCard } from "./PresetsCard"
