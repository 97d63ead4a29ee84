export {
  type Compatibility,
  preflightUnavailableCompatibility,
  type RequirementFailure,
} from "./model/compatibility"
export {
  LOCAL_MODEL_VARIANT_IDS,
  LOCAL_MODEL_VARIANTS,
  type LocalModelVariantId,
  minAvailMemBytesFor,
  selectedVariantOf,
} from "./model/variants"
export { type CompatibilityMap, runDevicePreflight } from "./preflight"
