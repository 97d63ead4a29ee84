export { createLanClient, getLanBridge, type LanClient } from "./client"
export {
  isRetryableLanError,
  LanRequestError,
  ReceiverError,
  throwIfLanCancelled,
} from "./errors"
export {
  type AreasCounts,
  isLanDomain,
  LAN_DOMAINS,
  type LanAppliedCopy,
  type LanCapabilities,
  type LanDomain,
  type LanIncomingDomain,
  type LanIncomingFile,
  type LanIncomingSummary,
  type LanMediaIntent,
  type LanReceiverEvent,
  type LanReceiverStatus,
  type LanSessionState,
  type LanStartInfo,
} from "./messages"
