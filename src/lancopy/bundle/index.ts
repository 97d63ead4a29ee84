export { loadIncomingAreasSnapshot, readIncomingFile } from "./incoming"
export {
  type BackgroundFile,
  type BackgroundPlan,
  checkBackgroundManifest,
  isLanBackgroundPath,
} from "./model/backgrounds"
export { type BundledAreas, renderLanBundleManifest } from "./model/manifest"
