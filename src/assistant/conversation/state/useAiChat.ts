import { useEffect, useState } from "react"
import { useStore } from "zustand"
import { type AiChat, createAiChat } from "./aiChat"
import type { ChatState } from "./model/chatState"

/** One conversation for as long as the calling screen is mounted. */
export function useAiChat(): { chat: AiChat; state: ChatState } {
  const [chat] = useState(createAiChat)
  useEffect(() => chat.stop, [chat])
  return { chat, state: useStore(chat.store) }
}
