import type { ChatMessage } from "./model/messages"

const exchange = (question: string, answer: string): ChatMessage[] => [
  { role: "user", content: question },
  { role: "assistant", content: answer, provider: "cloud" },
]

const CONVERSATIONS: Record<string, ChatMessage[]> = {
  "demo-conv-001": exchange(
    "How is the flower room doing?",
    "The flower room has **25.1 °C** and **54 %** humidity. Both are on target.",
  ),
  "demo-conv-002": exchange(
    "Are there active alerts?",
    "There is one: the humidity of the veg room is above its limit.",
  ),
}

export const demoMessages = (id: string): ChatMessage[] =>
  CONVERSATIONS[id] ?? CONVERSATIONS["demo-conv-001"]!
