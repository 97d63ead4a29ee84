/*
 * Makes one attempt to deliver the pending decision and reports the outcome as a result code. A
 * grant that lacks a server revision fetches one, is rebased on it and is drained again. When
 * sending fails, the record that was sent is compared with the one pending now, and a conflict is
 * settled from the state the service reported.
 */
import type { SignedInIdentity } from "@/core/session"
import { clearLocalAiAuthorization } from "./authorization"
import {
  fetchLocalAiConsentState,
  LocalAiConsentDispatchError,
  putLocalAiConsent,
} from "./consentTransport"
import { parseLocalAiConsentConflict } from "./model/conflict"
import type { DrainResult, LocalAiConsentOutbox } from "./outbox"

export type DeliveryResult =
  Exclude<DrainResult, "BOOTSTRAP_REQUIRED"> | "RETRY_LATER" | "CONFLICT_RECONCILED"

async function send(outbox: LocalAiConsentOutbox, identity: SignedInIdentity) {
  const drain = () => outbox.drain(identity, (body) => putLocalAiConsent(body, identity))
  const first = await drain()
  if (first !== "BOOTSTRAP_REQUIRED") return first
  const { consentRevision } = await fetchLocalAiConsentState(outbox, identity)
  if (!outbox.rebaseGrant(identity, consentRevision)) return "NO_PENDING"
  const second = await drain()
  // The revision is fetched at most once per attempt; if it is missing again, a later attempt
  // takes over.
  return second === "BOOTSTRAP_REQUIRED" ? "RETRY_LATER" : second
}

/** One attempt to tell the service what the user has decided. Never fails. */
export async function deliverLocalAiConsent(
  outbox: LocalAiConsentOutbox,
  identity: SignedInIdentity,
): Promise<DeliveryResult> {
  try {
    return await send(outbox, identity)
  } catch (error) {
    return settleFailure(outbox, identity, error)
  }
}

function settleFailure(
  outbox: LocalAiConsentOutbox,
  identity: SignedInIdentity,
  error: unknown,
): DeliveryResult {
  // A failed state fetch has no dispatched record to settle, so the decision simply stays pending.
  if (!(error instanceof LocalAiConsentDispatchError)) return "RETRY_LATER"
  const { dispatched, cause } = error
  const conflict = parseLocalAiConsentConflict(cause)
  const isReplaced = outbox.getPending(identity)?.revision !== dispatched.revision
  if (!conflict) return isReplaced ? "SUPERSEDED" : "RETRY_LATER"
  if (dispatched.state === "revoke") return "RETRY_LATER"
  if (isReplaced) {
    outbox.setServerRevision(identity, conflict.currentRevision)
    // The newer grant was built on an outdated revision and would meet the same conflict, so it is
    // moved to the current one.
    outbox.rebaseGrant(identity, conflict.currentRevision)
    return "SUPERSEDED"
  }
  const { revision, policyVersion } = dispatched
  const outcome = outbox.reconcileGrantConflict(identity, revision, conflict, policyVersion)
  if (outcome === "LOCAL_AUTHORIZATION_INVALID") clearLocalAiAuthorization(identity)
  return "CONFLICT_RECONCILED"
}
