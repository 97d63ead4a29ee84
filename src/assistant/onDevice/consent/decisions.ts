/*
 * Carries out the user's grant or revoke of on-device AI. An installed consent manager takes the
 * decision over; without one, the local authorization is changed here and the decision is queued
 * in the outbox.
 */
import { type SignedInIdentity, useAuthStore } from "@/core/session"
import {
  clearLocalAiAuthorization,
  grantLocalAiAuthorizationThen,
  isLocalAiAuthorized,
  LOCAL_AI_POLICY_VERSION,
} from "./authorization"
import { getLocalAiConsentManager } from "./consentManager"
import { localAiIdentityKey } from "./consentRecords"
import { LocalAiConsentOutbox } from "./outbox"

function queue(identity: SignedInIdentity, state: "grant" | "revoke", timestamp: string) {
  const policyVersion = LOCAL_AI_POLICY_VERSION
  new LocalAiConsentOutbox().createPending({ ...identity, policyVersion, state, timestamp })
}

export async function grantLocalAiAuthorization(
  identity: SignedInIdentity,
  timestamp = new Date().toISOString(),
): Promise<void> {
  const manager = getLocalAiConsentManager()
  if (!manager) {
    // Queueing runs inside the grant so that a decision that can't be stored leaves no
    // authorization behind.
    return grantLocalAiAuthorizationThen(identity, timestamp, () =>
      queue(identity, "grant", timestamp),
    )
  }
  await manager.grant(identity, timestamp)
  // The service may have had a reason to refuse.
  if (!isLocalAiAuthorized(identity)) throw new Error("LOCAL_AI_AUTHORIZATION_NOT_GRANTED")
}

export async function revokeLocalAiAuthorization(
  identity: SignedInIdentity,
  timestamp = new Date().toISOString(),
): Promise<void> {
  const manager = getLocalAiConsentManager()
  if (manager) return manager.revoke(identity, timestamp)
  // Cleared before queueing: even if storing the revoke throws, the device has already lost its
  // authorization.
  clearLocalAiAuthorization(identity)
  queue(identity, "revoke", timestamp)
}

/** Whether the user whose key was noted earlier is still signed in and authorized. */
export function isLocalAiAuthorizationCurrent(identityKey: string | null): boolean {
  const { user } = useAuthStore.getState()
  if (!user) return false
  const identity = { tenantId: user.tenant_id, userId: user.id }
  // Authorization alone isn't enough, since another user may have signed in meanwhile and be
  // authorized in their own right.
  return localAiIdentityKey(identity) === identityKey && isLocalAiAuthorized(identity)
}
