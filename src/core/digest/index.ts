export { canonicalJson, canonicalJsonStrict } from "./model/canonicalJson"
export { sha256Hex } from "./sha256"
