export type ClaimState = "PENDING" | "CREATED" | "OWNED" | "EXPIRED" | "CANCELLED"

/** The claim attempt that the phone keeps across restarts, until it is closed. */
export interface ProvisioningV3PendingAttempt {
  pending: true
  /** The controller's id, as on its label. */
  id: string
  /** The deployment that the controller is made for. */
  env?: string | null
  accountId?: string | null
  attemptId?: string | null
  claimStatus: ClaimState
  createdAtMs?: number
  claimExpiresAt?: string
}

export type StoredAttempt = ProvisioningV3PendingAttempt | { pending: false }

/** An attempt that can be named to the plugin. */
export type NamedAttempt = ProvisioningV3PendingAttempt & { accountId: string; attemptId: string }

const STALE_AFTER_MS = 86_400_000

export function hasBothIds(attempt: ProvisioningV3PendingAttempt | null): attempt is NamedAttempt {
  return Boolean(attempt?.accountId && attempt.attemptId)
}

export function isDiscardableAttempt(attempt: ProvisioningV3PendingAttempt | null): boolean {
  return attempt?.claimStatus === "PENDING" || attempt?.claimStatus === "OWNED"
}

export function isTerminalClaimStatus(status: ClaimState): boolean {
  return status === "EXPIRED" || status === "CANCELLED"
}

/** Handed over long ago and never claimed: the controller has given up too. */
export function isStaleAttempt(attempt: ProvisioningV3PendingAttempt, now: number): boolean {
  const { claimStatus, createdAtMs = 0 } = attempt
  return claimStatus === "PENDING" && createdAtMs > 0 && now - createdAtMs > STALE_AFTER_MS
}
