export type { AiChat } from "./aiChat"
export type { ChatWarning } from "./model/chatEvent"
export { type ChatState, lastQuestion, type PlacedProposal } from "./model/chatState"
export { useAiChat } from "./useAiChat"
