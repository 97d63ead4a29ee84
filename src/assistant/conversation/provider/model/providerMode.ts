/** Which model may answer: the device's, the service's, or the device's with a way on to the service's. */
export type ProviderMode = "LOCAL_ONLY" | "EXTERNAL_ONLY" | "LOCAL_THEN_CLOUD"

export interface ProviderSignals {
  flagsAiChat: boolean
  /** The on-device model can answer now. */
  localAiReady: boolean
  /** What the chat's host demands, if anything. */
  persistedMode?: ProviderMode
  online: boolean
}

export interface ProviderDecision {
  mode: ProviderMode | null
  source: "PERSISTED" | "DEFAULT_LOCAL" | "COMPATIBILITY_EXTERNAL" | "UNAVAILABLE"
  status: "READY" | "LOCAL_AI_NOT_READY" | "CHAT_UNAVAILABLE"
  reason?: "LOCAL_AI_NOT_READY" | "CHAT_UNAVAILABLE"
}

const UNAVAILABLE: ProviderDecision = {
  mode: null,
  source: "UNAVAILABLE",
  status: "CHAT_UNAVAILABLE",
  reason: "CHAT_UNAVAILABLE",
}

export function resolveProviderMode(signals: ProviderSignals): ProviderDecision {
  const { flagsAiChat, localAiReady, persistedMode } = signals
  if (persistedMode) {
    if (persistedMode === "EXTERNAL_ONLY" && !flagsAiChat) return UNAVAILABLE
    const decided = { mode: persistedMode, source: "PERSISTED" } as const
    return persistedMode === "EXTERNAL_ONLY" || localAiReady
      ? { ...decided, status: "READY" }
      : { ...decided, status: "LOCAL_AI_NOT_READY", reason: "LOCAL_AI_NOT_READY" }
  }
  if (localAiReady) return { mode: "LOCAL_ONLY", source: "DEFAULT_LOCAL", status: "READY" }
  if (!flagsAiChat) return UNAVAILABLE
  return { mode: "EXTERNAL_ONLY", source: "COMPATIBILITY_EXTERNAL", status: "READY" }
}

export function isCloudRouteAllowed(signals: ProviderSignals): boolean {
  const { mode, status } = resolveProviderMode(signals)
  return (
    signals.flagsAiChat &&
    signals.online &&
    status === "READY" &&
    (mode === "LOCAL_THEN_CLOUD" || mode === "EXTERNAL_ONLY")
  )
}

/** Why the chosen model can't answer right now, as the text that says so. */
export function providerNoticeKey({ mode, status }: ProviderDecision, online: boolean) {
  if (status === "LOCAL_AI_NOT_READY") return "ai_chat.provider_local_not_ready"
  if (status === "CHAT_UNAVAILABLE") return "ai_chat.provider_unavailable"
  return mode === "LOCAL_ONLY" || online ? null : "ai_chat.provider_cloud_unavailable"
}
