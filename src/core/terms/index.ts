export { useTermsGateStore } from "./store"
