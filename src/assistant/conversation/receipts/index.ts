export {
  type PreparedCloudRequest,
  prepareCloudRequest,
  type ReceiptView,
  rebindCloudRequest,
  type SealedEnvelope,
} from "./cloudRequest"
export type { Period, TurnContext } from "./model/envelope"
export {
  buildVoiceReceipt,
  type PosteriorSummary,
  summarizePosterior,
  type VoiceReceipt,
} from "./model/receipts"
export { ContextReceiptCard, PosteriorReceiptCard, VoiceReceiptCard } from "./ReceiptCards"
