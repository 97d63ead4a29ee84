export { type LocalTurnOutcome, runLocalChatTurn, selectLocalHistory } from "./localChatTurn"
export { useLocalAiReady } from "./useLocalAiReady"
