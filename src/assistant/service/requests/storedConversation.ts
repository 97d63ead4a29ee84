import { isEndToEndMode } from "@/core/config"
import { pathSegment } from "@/core/http"
import { askAi } from "./aiClient"
import { type ChatMessage, toChatMessages } from "./model/messages"

export async function loadConversationMessages(conversationId: string): Promise<ChatMessage[]> {
  if (isEndToEndMode()) return (await import("./demoConversations")).demoMessages(conversationId)
  const path = `/conversations/${pathSegment(conversationId)}/messages`
  const { items } = await askAi<{ items?: unknown }>("GET", path, {
    params: { limit: 50 },
  })
  return toChatMessages(items)
}
