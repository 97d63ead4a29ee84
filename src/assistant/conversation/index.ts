export type { AiChat } from "./aiChat"
export {
  type ChatState,
  type ChatStreamEvent,
  type ChatWarning,
  lastQuestion,
} from "./model/chatState"
export { useAiChat } from "./useAiChat"
