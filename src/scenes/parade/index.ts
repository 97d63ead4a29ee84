export { type ParadeContext, pickParadeContext } from "./model/contexts"
export { SilhouetteParade } from "./SilhouetteParade"
export { readSilhouetteColor } from "./silhouetteColor"
