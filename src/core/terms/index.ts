export { type TermsOutcome, useTermsGateStore } from "./store"
