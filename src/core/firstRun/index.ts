export { EulaModal } from "./EulaModal"
export { FirstRunGate } from "./FirstRunGate"
export { EULA_VERSION, useFirstRunStore } from "./store"
