export {
  type ParadeContext,
  pickParadeContext,
  readSilhouetteColor,
  SilhouetteParade,
} from "./parade"
