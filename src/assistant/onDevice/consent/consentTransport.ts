/*
 * Shapes a pending consent decision into a request for the consent service and reads the service's
 * answers back. Sending and fetching both pass through one search for the local AI entry, which
 * refuses an answer without an integer revision before anything is remembered. Fetching also
 * records that revision in the caller's outbox. Verification builds on the fetch and withdraws the
 * local authorization when the service no longer grants the current policy version.
 */
import { getConsents, putConsents } from "@/core/consent"
import { type ApiRequestOptions, getAuthTokenFromStorage } from "@/core/http"
import type { SignedInIdentity } from "@/core/session"
import {
  clearLocalAiAuthorization,
  isLocalAiAuthorized,
  LOCAL_AI_POLICY_VERSION,
} from "./authorization"
import type { LocalAiPendingConsent } from "./consentRecords"

export const LOCAL_AI_CONSENT_TYPE = "local_ai"

export interface LocalAiConsentRequest {
  readonly items: readonly {
    readonly consent_type: typeof LOCAL_AI_CONSENT_TYPE
    readonly granted: boolean
    readonly local_ai_policy_version: string
    readonly expected_server_revision?: number
  }[]
}

export interface LocalAiConsentState {
  granted: boolean
  policyVersion: string
  consentRevision: number
}

/** Where the service's latest revision is remembered. */
export interface ServerRevisions {
  setServerRevision(identity: SignedInIdentity, revision: number): void
}

/**
 * Pairs a failed send with the exact record that was sent, so that the failure can be settled by
 * comparing its revision with whatever is pending by then. The original failure stays in `cause`,
 * where the conflict parser needs it.
 */
export class LocalAiConsentDispatchError extends Error {
  override readonly name = "LocalAiConsentDispatchError"
  readonly dispatched: LocalAiPendingConsent

  constructor(cause: unknown, dispatched: LocalAiPendingConsent) {
    super("LOCAL_AI_CONSENT_DISPATCH_FAILED", { cause })
    this.dispatched = dispatched
  }
}

export function buildLocalAiConsentRequest(pending: LocalAiPendingConsent): LocalAiConsentRequest {
  // Only a grant names the revision it builds on: with `expectedServerRevision` 6 the item gets
  // `expected_server_revision: 6`. For a revoke, or a grant that doesn't know it, the key is left
  // out altogether rather than sent as undefined.
  const revision = pending.state === "grant" ? pending.expectedServerRevision : undefined
  const item = {
    consent_type: LOCAL_AI_CONSENT_TYPE,
    granted: pending.state === "grant",
    local_ai_policy_version: pending.policyVersion,
    ...(revision === undefined ? {} : { expected_server_revision: revision }),
  } as const
  return Object.freeze({ items: Object.freeze([Object.freeze(item)]) })
}

/** An answer that arrives after a change of user is refused. */
function boundRequestOptions({ tenantId, userId }: SignedInIdentity): ApiRequestOptions {
  const token = getAuthTokenFromStorage()
  if (!token) return {}
  return { __caldrimoBoundToken: token, __caldrimoBoundIdentity: { tenantId, userId } }
}

interface ConsentAnswer {
  consent_type?: unknown
  granted?: unknown
  policy_version?: unknown
  consent_revision?: unknown
}

function localAiConsentIn(consents: unknown, failure: string) {
  // Anything but an array counts as empty and null entries are passed over, so a malformed answer
  // ends in the caller's `failure` code and not in a TypeError.
  const found = (Array.isArray(consents) ? (consents as (ConsentAnswer | null)[]) : []).find(
    (consent) => consent?.consent_type === LOCAL_AI_CONSENT_TYPE,
  )
  if (!found || !Number.isInteger(found.consent_revision)) throw new Error(failure)
  return { ...found, consent_revision: found.consent_revision as number }
}

export async function putLocalAiConsent(
  body: LocalAiConsentRequest,
  identity: SignedInIdentity,
): Promise<{ consentRevision: number }> {
  const consents = await putConsents(body.items, boundRequestOptions(identity))
  const { consent_revision } = localAiConsentIn(consents, "LOCAL_AI_CONSENT_ACK_INVALID")
  return { consentRevision: consent_revision }
}

export async function fetchLocalAiConsentState(
  outbox: ServerRevisions,
  identity: SignedInIdentity,
): Promise<LocalAiConsentState> {
  const consents = await getConsents(boundRequestOptions(identity))
  const consent = localAiConsentIn(consents, "LOCAL_AI_CONSENT_STATE_INVALID")
  // Stored before anyone judges the answer, so the next grant can build on the latest revision
  // even if this answer ends the authorization.
  outbox.setServerRevision(identity, consent.consent_revision)
  return {
    granted: consent.granted === true,
    policyVersion: String(consent.policy_version),
    consentRevision: consent.consent_revision,
  }
}

/** Takes the authorization away that the service no longer backs. */
export async function verifyLocalAiConsent(
  outbox: ServerRevisions,
  identity: SignedInIdentity,
  isCurrent: () => boolean = () => true,
): Promise<"VALID" | "INVALIDATED" | "UNCHANGED"> {
  if (!isLocalAiAuthorized(identity)) return "UNCHANGED"
  const { granted, policyVersion } = await fetchLocalAiConsentState(outbox, identity)
  // The user may have changed or decided again during the request; a stale answer must not clear
  // the newer authorization. A failed fetch rejects before this point and leaves the authorization
  // as it was.
  if (!isCurrent()) return "UNCHANGED"
  if (granted && policyVersion === LOCAL_AI_POLICY_VERSION) return "VALID"
  clearLocalAiAuthorization(identity)
  return "INVALIDATED"
}
