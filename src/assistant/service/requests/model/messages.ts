export interface ChatMessage {
  role: "user" | "assistant"
  content: string
  /** Who wrote an answer: the model on this device or the service's. */
  provider?: "local" | "cloud"
}

/** A message as the service keeps it. */
export interface ServerChatMessage {
  role: string
  content_text: string
  created_at: string
}

export function toChatMessages(stored: readonly ServerChatMessage[]): ChatMessage[] {
  return [...stored]
    .sort((one, other) =>
      one.created_at === other.created_at ? 0 : one.created_at < other.created_at ? -1 : 1,
    )
    .flatMap(({ role, content_text: content }): ChatMessage[] => {
      if (!content) return []
      if (role === "user") return [{ role, content }]
      return role === "assistant" ? [{ role, content, provider: "cloud" }] : []
    })
}
