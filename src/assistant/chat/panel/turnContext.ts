import {
  buildCurrentUserContext,
  type ChatMode,
  focusedEntity,
  useAiContextHighlightsStore,
} from "@/assistant/context/screen"
import { computeApprovedTools, localToolsFor } from "@/assistant/context/tools"
import type { ProviderMode } from "@/assistant/conversation/provider"
import type { TurnContext } from "@/assistant/conversation/receipts"
import { tabFromPath } from "@/core/navigation"

interface ChatValues {
  path: string
  conversationId: string | null
  mode: ChatMode
  message: string
  locale: string
  providerMode: ProviderMode
}

/** The moment a question is asked, with the tools that the assistant may use for it. */
export function buildTurnContext({ path, ...values }: ChatValues): TurnContext {
  const tab = tabFromPath(path)
  // The chat's own page stands for everything the grower has.
  const toolTab = tab === "chat" ? "overview" : tab
  const localTools = localToolsFor(values.mode, toolTab).map(({ name }) => name)
  return {
    ...values,
    userContext: buildCurrentUserContext(path),
    tab,
    entity: focusedEntity(useAiContextHighlightsStore.getState().highlights),
    period: null,
    approvedTools: computeApprovedTools(localTools, toolTab, values.mode),
  }
}
