export {
  isCloudRouteAllowed,
  type ProviderDecision,
  type ProviderMode,
  type ProviderSignals,
  providerNoticeKey,
  resolveProviderMode,
} from "./model/providerMode"
export { useProviderSignals } from "./useProviderSignals"
