export type { TurnOrchestrator } from "./orchestrator"
export type { ResponseRoute, TurnSnapshot } from "./snapshot"
export { useTurnOrchestrator } from "./useTurnOrchestrator"
export type { VoiceAccess, VoiceLease, VoiceRequest } from "./voiceAccess"
