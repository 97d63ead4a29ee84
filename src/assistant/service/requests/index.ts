export { usableAccessToken } from "./accessToken"
export { aiUrl, askAi } from "./aiClient"
export { readSseStream } from "./model/eventStream"
export type { ChatMessage } from "./model/messages"
export {
  CloudHttpError,
  type CloudTurnResult,
  classifyCloudStatus,
  resolveHttpErrorText,
} from "./model/outcome"
export { loadConversationMessages } from "./storedConversation"
export { fetchWithRetry } from "./streamedRequest"
