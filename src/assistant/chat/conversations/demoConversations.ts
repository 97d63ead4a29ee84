import type { AiConversation } from "./queries"

const demo = (
  conversation_id: string,
  title: string,
  mode_last: AiConversation["mode_last"],
): AiConversation => ({ conversation_id, title, mode_last, updated_at: "2026-06-10T08:00:00Z" })

let conversations = [
  demo("demo-conv-001", "Flower room", "agent"),
  demo("demo-conv-002", "Active alerts", "ask"),
]

export const listDemoConversations = () => conversations

export function removeDemoConversation(id: string): void {
  conversations = conversations.filter(({ conversation_id }) => conversation_id !== id)
}
