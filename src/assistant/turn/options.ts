import type { ChatMode } from "@/assistant/context"
import type { AiChat } from "@/assistant/conversation"
import type { LocalTurnOutcome } from "@/assistant/localTurn"
import { isCloudRouteAllowed, type ProviderMode, type ProviderSignals } from "@/assistant/provider"
import type { TurnContext } from "@/assistant/receipts"
import type { HistoryMessage } from "@/assistant/tools"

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
