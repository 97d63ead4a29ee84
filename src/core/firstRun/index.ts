export { EulaModal } from "./EulaModal"
export { FirstRunGate } from "./FirstRunGate"
export { PrivacyPolicyModal } from "./lazyPrivacyPolicy"
export { EULA_VERSION, useFirstRunStore } from "./store"
