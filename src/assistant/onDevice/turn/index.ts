export { type LocalTurnOutcome, runLocalChatTurn } from "./localChatTurn"
export { selectLocalHistory } from "./model/localHistory"
export { useLocalAiReady } from "./useLocalAiReady"
