/*
 * Describes what a turn needs from its surroundings: settings, the chat that shows the answer, and
 * the on-device model. The orchestrator gets these through a function and reads them anew at each
 * step, so a setting changed during a turn takes effect at the next check.
 */
import type { ChatMode } from "@/assistant/context/screen"
import type { HistoryMessage } from "@/assistant/context/tools"
import {
  isCloudRouteAllowed,
  type ProviderMode,
  type ProviderSignals,
} from "@/assistant/conversation/provider"
import type { TurnContext } from "@/assistant/conversation/receipts"
import type { AiChat } from "@/assistant/conversation/state"
import type { LocalTurnOutcome } from "@/assistant/onDevice/turn"

export interface TurnOptions {
  /** Tenant and user: another one starts from nothing. */
  identityKey: string
  providerSignals: ProviderSignals
  providerMode: ProviderMode
  chatMode: ChatMode
  locale: string
  conversationId: string | null
  chat: Pick<
    AiChat,
    | "sendApproved"
    | "getErrorCode"
    | "getConversationId"
    | "getRequestId"
    | "getUsedCloudTools"
    | "beginLocal"
    | "appendLocalDelta"
    | "completeLocal"
    | "failLocal"
  >
  /**
   * Read when a receipt is prepared and again when it is confirmed; any difference in its JSON
   * cancels the receipt.
   */
  getContext(): TurnContext
  getLocalHistory(): HistoryMessage[]
  localTurn(
    text: string,
    onDelta: (text: string) => void,
    signal: AbortSignal,
    history: HistoryMessage[],
    mode: ChatMode,
  ): Promise<LocalTurnOutcome>
}

export const isCloudAllowed = ({ providerSignals, providerMode }: TurnOptions): boolean =>
  isCloudRouteAllowed({ ...providerSignals, persistedMode: providerMode })
