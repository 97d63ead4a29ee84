export { MarketingInterstitial } from "./MarketingInterstitial"
export { MarketingModal } from "./MarketingModal"
export {
  type Campaign,
  type CampaignContent,
  DEFAULT_OPERATOR_CONFIG,
  DEFAULT_OPERATOR_LAYOUT,
  type FeatureEntry,
  type FeatureRegistry,
  type MarketingConfig,
  type OperatorConfig,
} from "./model/defaults"
export { isInterstitialDue, type MarketingSlot } from "./model/timing"
export { OperatorConfigLoader } from "./OperatorConfigLoader"
export { useBrandingOwnerStore, useMarketingUiStore, useOperatorConfigStore } from "./store"
