import type { ChatMessage } from "@/assistant/aiService"
import type { ChatMode } from "@/assistant/context"
import type { HistoryMessage } from "@/assistant/tools"

export type LocalTurnOutcome = { ok: true } | { ok: false; code: string }

export interface LocalChatTurn {
  text: string
  onDelta: (text: string) => void
  locale: string
  conversationId: string | null
  /** Where the grower stands, as the router says it. */
  path: string
  signal: AbortSignal
  history: HistoryMessage[]
  mode: ChatMode
}

/** Answers a question on this device. This version of the app has no model for it. */
export async function runLocalChatTurn(_turn: LocalChatTurn): Promise<LocalTurnOutcome> {
  return { ok: false, code: "LOCAL_AI_NOT_READY" }
}

/** What was said on this device: what the service answered stays out of the on-device model. */
export function selectLocalHistory(messages: readonly ChatMessage[]): HistoryMessage[] {
  return messages
    .filter(
      ({ role, provider }, index) =>
        provider === "local" || (role === "user" && messages[index + 1]?.provider === "local"),
    )
    .map(({ role, content }) => ({ role, content }))
}
