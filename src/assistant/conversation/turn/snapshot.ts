import type {
  PosteriorSummary,
  PreparedCloudRequest,
  ReceiptView,
  VoiceReceipt,
} from "@/assistant/conversation/receipts"

export type ResponseRoute = "local" | "cloud"

export type TurnState =
  | "IDLE"
  | "RECEIPT_PENDING"
  | "CLOUD_DISPATCHING"
  | "COMPLETED_CLOUD"
  | "CLOUD_ERROR_RECOVERABLE"
  | "LOCAL_DISPATCHING"
  | "COMPLETED_LOCAL"
  | "LOCAL_ERROR_RECOVERABLE"
  | "CANCELLED"

/** Where the current question stands. */
export interface TurnSnapshot {
  state: TurnState
  /** A question that begins once the device's model has stopped writing the answer before. */
  isWaiting: boolean
  /** Waits for the grower's yes or no. */
  receipt: { request: PreparedCloudRequest; view: ReceiptView } | null
  /** What the finished answer has used. */
  posterior: PosteriorSummary | null
  /** Who writes, or wrote, the latest answer. */
  responseRoute: ResponseRoute
  voiceReceiptPending: boolean
  voiceReceipt: VoiceReceipt | null
}

export const INITIAL_TURN_SNAPSHOT: TurnSnapshot = Object.freeze({
  state: "IDLE",
  isWaiting: false,
  receipt: null,
  posterior: null,
  responseRoute: "local",
  voiceReceiptPending: false,
  voiceReceipt: null,
})
