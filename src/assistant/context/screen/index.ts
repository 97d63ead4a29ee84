export { CHAT_MODE_LABELS, type ChatMode, readChatMode, writeChatMode } from "./chatMode"
export { buildCurrentUserContext } from "./currentUserContext"
export { useAiDraftOffer, useAiDraftOfferStore } from "./draftOfferStore"
export { type AiDrawerContext, useAiDrawerStore } from "./drawerStore"
export { type ContextHighlight, useAiContextHighlightsStore } from "./highlightsStore"
export {
  type EntityReference,
  focusedEntity,
  relevantTags,
  type UserContext,
} from "./model/userContext"
