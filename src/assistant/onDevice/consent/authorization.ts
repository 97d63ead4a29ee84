/*
 * Keeps, for each tenant and user, the record that the on-device model may run, and tells
 * subscribers when it changes. Writing or clearing touches the storage first and then calls the
 * listeners, so a listener that reads back sees the new state. Records are checked on reading, and
 * one made under a former policy version can still be read but doesn't count as authorized.
 */
import type { SignedInIdentity } from "@/core/session"
import { kvStorage } from "@/core/storage"

export const LOCAL_AI_POLICY_VERSION = "local-ai-v1"

/** That a user lets the model run on this device. */
export interface LocalAiAuthorization extends SignedInIdentity {
  policyVersion: string
  grantedAt: string
}

type Listener = (identity: SignedInIdentity) => void

const listeners = new Set<Listener>()

const keyOf = ({ tenantId, userId }: SignedInIdentity) =>
  `caldrimo-local-ai-authorization:${tenantId}:${userId}`

export function getLocalAiAuthorization(identity: SignedInIdentity): LocalAiAuthorization | null {
  const stored = kvStorage.get<Partial<LocalAiAuthorization>>(keyOf(identity))
  const { tenantId, userId, policyVersion, grantedAt } = stored ?? {}
  // The record must name the same tenant and user as the key it was found under; a missing record
  // fails here too.
  if (tenantId !== identity.tenantId || userId !== identity.userId) return null
  if (typeof policyVersion !== "string" || typeof grantedAt !== "string") return null
  return { tenantId, userId, policyVersion, grantedAt }
}

export const isLocalAiAuthorized = (identity: SignedInIdentity): boolean =>
  getLocalAiAuthorization(identity)?.policyVersion === LOCAL_AI_POLICY_VERSION

export function setLocalAiAuthorization(
  { tenantId, userId }: SignedInIdentity,
  grantedAt: string,
): LocalAiAuthorization {
  const granted = { tenantId, userId, policyVersion: LOCAL_AI_POLICY_VERSION, grantedAt }
  kvStorage.set(keyOf(granted), granted)
  tell(granted)
  return granted
}

export function clearLocalAiAuthorization(identity: SignedInIdentity): void {
  kvStorage.remove(keyOf(identity))
  tell(identity)
}

export function subscribeLocalAiAuthorization(listener: Listener): () => void {
  listeners.add(listener)
  return () => listeners.delete(listener)
}

function tell({ tenantId, userId }: SignedInIdentity): void {
  // Goes over a copy, so listeners may subscribe or unsubscribe while being called without
  // changing this round.
  for (const listener of [...listeners]) listener({ tenantId, userId })
}

/** Takes the authorization back when what should follow it fails. */
export function grantLocalAiAuthorizationThen(
  identity: SignedInIdentity,
  grantedAt: string,
  followUp: () => void,
): void {
  // The follow-up has to do its work synchronously: a promise that rejects later wouldn't reach
  // the catch below. Subscribers hear of the grant first, and again if it is taken back.
  setLocalAiAuthorization(identity, grantedAt)
  try {
    followUp()
  } catch (error) {
    clearLocalAiAuthorization(identity)
    throw error
  }
}
