export { getTabBackgroundOverride, SurfaceEffect, TabBackground } from "./background"
export {
  type ParadeContext,
  pickParadeContext,
  readSilhouetteColor,
  SilhouetteParade,
} from "./parade"
