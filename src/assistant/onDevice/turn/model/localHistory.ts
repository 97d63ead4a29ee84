import type { HistoryMessage } from "@/assistant/context/tools"
import type { ChatMessage } from "@/assistant/service/requests"

/** What was said on this device: what the service answered stays out of the on-device model. */
export function selectLocalHistory(messages: readonly ChatMessage[]): HistoryMessage[] {
  return messages
    .filter(
      ({ role, provider }, index) =>
        provider === "local" || (role === "user" && messages[index + 1]?.provider === "local"),
    )
    .map(({ role, content }) => ({ role, content }))
}
