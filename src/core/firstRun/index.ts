export { EulaModal } from "./EulaModal"
export { FirstRunGate } from "./FirstRunGate"
export { LegalDialog } from "./LegalDialog"
export { EULA_VERSION, useFirstRunStore } from "./store"
