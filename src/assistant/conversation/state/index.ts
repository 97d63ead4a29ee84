export type { AiChat } from "./aiChat"
export {
  type ChatState,
  type ChatStreamEvent,
  type ChatWarning,
  lastQuestion,
  type PlacedProposal,
} from "./model/chatState"
export { useAiChat } from "./useAiChat"
