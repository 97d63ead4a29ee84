/** The service's consent has changed since this device last heard of it. */
export interface LocalAiConsentConflict {
  currentRevision: number
  currentGranted: boolean
  /**
   * Null when the service sent no text; it then matches no expected version, and the local
   * authorization is cleared.
   */
  policyVersion: string | null
}

interface ConflictDetail {
  consent_type?: unknown
  current_revision?: unknown
  current_granted?: unknown
  local_ai_policy_version?: unknown
}

/**
 * Returns null for anything but a well-formed 409 about this consent, which callers treat as an
 * ordinary failed send. Failures without a response, such as a lost connection, pass through the
 * optional chaining without throwing.
 */
export function parseLocalAiConsentConflict(failure: unknown): LocalAiConsentConflict | null {
  const { response } = (failure ?? {}) as {
    response?: { status?: unknown; data?: { detail?: ConflictDetail | null } | null }
  }
  const detail = response?.data?.detail
  if (response?.status !== 409 || detail?.consent_type !== "local_ai") return null
  const { current_revision, current_granted, local_ai_policy_version } = detail
  if (!Number.isInteger(current_revision) || typeof current_granted !== "boolean") return null
  return {
    currentRevision: current_revision as number,
    currentGranted: current_granted,
    policyVersion: typeof local_ai_policy_version === "string" ? local_ai_policy_version : null,
  }
}
