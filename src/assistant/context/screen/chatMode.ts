import { kvStorage } from "@/core/storage"

/** With "ask", every tool that changes something is withheld from the assistant. */
export type ChatMode = "ask" | "agent"

export const CHAT_MODE_LABELS: Record<ChatMode, string> = { ask: "Ask", agent: "Agent (beta)" }

const KEY = "caldrimo-chat-mode"

export const readChatMode = (): ChatMode => (kvStorage.getRaw(KEY) === "agent" ? "agent" : "ask")
export const writeChatMode = (mode: ChatMode) => kvStorage.setRaw(KEY, mode)
