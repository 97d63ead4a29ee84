import { z } from "zod"
import { readableRecords } from "@/core/answers"

export interface ChatMessage {
  role: "user" | "assistant"
  content: string
  /** Who wrote an answer: the model on this device or the service's. */
  provider?: "local" | "cloud"
}

const storedMessage = z.object({
  role: z.string(),
  content_text: z.string().nullish(),
  created_at: z.string().catch(""),
})

export function toChatMessages(stored: unknown): ChatMessage[] {
  return readableRecords(storedMessage, stored)
    .sort((one, other) =>
      one.created_at === other.created_at ? 0 : one.created_at < other.created_at ? -1 : 1,
    )
    .flatMap(({ role, content_text: content }): ChatMessage[] => {
      if (!content) return []
      if (role === "user") return [{ role, content }]
      return role === "assistant" ? [{ role, content, provider: "cloud" }] : []
    })
}
