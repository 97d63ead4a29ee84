/*
 * Stores the latest undelivered consent decision of each user, along with a local revision that
 * grows with each decision and the last revision heard from the service. Draining marks a grant as
 * possibly sent, sends it, and removes it only if its local revision is still the pending one, so
 * a decision made during the request survives. A grant also needs the server revision it builds
 * on, and draining stops to ask for it when it is missing. Grants taken back or overdue are
 * dropped or turned into revokes, depending on whether they may have been sent.
 */
import type { SignedInIdentity } from "@/core/session"
import { LOCAL_AI_POLICY_VERSION } from "./authorization"
import {
  LOCAL_AI_GRANT_TTL_MS,
  LOCAL_AI_LOCAL_REVISIONS_KEY,
  LOCAL_AI_SERVER_REVISIONS_KEY,
  type LocalAiPendingConsent,
  localAiIdentityKey,
  readConsentMap,
  readPendingLocalAiConsents,
  writeConsentMap,
  writePendingLocalAiConsents,
} from "./consentRecords"
import {
  buildLocalAiConsentRequest,
  LocalAiConsentDispatchError,
  type LocalAiConsentRequest,
} from "./consentTransport"
import type { LocalAiConsentConflict } from "./model/conflict"

type PendingGrant = Extract<LocalAiPendingConsent, { state: "grant" }>
type ServerRevision = { status: "known"; revision: number } | { status: "unknown_offline" }

interface ConsentDecision extends SignedInIdentity {
  policyVersion: string
  state: LocalAiPendingConsent["state"]
  timestamp: string
}

export type DrainResult = "NO_PENDING" | "BOOTSTRAP_REQUIRED" | "ACKED" | "SUPERSEDED"

/** Keeps each user's latest decision until the service has it. */
export class LocalAiConsentOutbox {
  getPending(identity: SignedInIdentity): LocalAiPendingConsent | null {
    return readPendingLocalAiConsents()[localAiIdentityKey(identity)] ?? null
  }

  persist(record: LocalAiPendingConsent): void {
    writePendingLocalAiConsents({
      ...readPendingLocalAiConsents(),
      [localAiIdentityKey(record)]: record,
    })
    // A full storage drops writes silently; this one must not get lost.
    if (this.getPending(record)?.revision !== record.revision) {
      throw new Error("LOCAL_AI_CONSENT_NOT_STORED")
    }
  }

  getServerRevision(identity: SignedInIdentity): ServerRevision {
    const known = readConsentMap<ServerRevision>(LOCAL_AI_SERVER_REVISIONS_KEY)
    return known[localAiIdentityKey(identity)] ?? { status: "unknown_offline" }
  }

  setServerRevision(identity: SignedInIdentity, revision: number): void {
    writeConsentMap(LOCAL_AI_SERVER_REVISIONS_KEY, {
      ...readConsentMap(LOCAL_AI_SERVER_REVISIONS_KEY),
      [localAiIdentityKey(identity)]: { status: "known", revision },
    })
  }

  /** Replaces a decision that waits already. */
  createPending(decision: ConsentDecision): LocalAiPendingConsent {
    const revisions = readConsentMap<number>(LOCAL_AI_LOCAL_REVISIONS_KEY)
    const key = localAiIdentityKey(decision)
    // Counts on per user even after a delivery: once revision 4 is acknowledged, the next decision
    // gets 5, so a late answer to 4 can't be taken for an answer to 5.
    const revision = (revisions[key] ?? 0) + 1
    writeConsentMap(LOCAL_AI_LOCAL_REVISIONS_KEY, { ...revisions, [key]: revision })

    const { tenantId, userId, policyVersion, timestamp } = decision
    const change = { tenantId, userId, policyVersion, timestamp, revision }
    // A known revision goes straight into a new grant; otherwise the field stays out and `drain`
    // answers BOOTSTRAP_REQUIRED.
    const server = this.getServerRevision(decision)
    const record: LocalAiPendingConsent =
      decision.state === "revoke"
        ? { ...change, state: "revoke" }
        : {
            ...change,
            state: "grant",
            deliveryState: "NOT_DISPATCHED",
            ...(server.status === "known" ? { expectedServerRevision: server.revision } : {}),
          }
    this.persist(record)
    return record
  }

  /**
   * Changes only the server revision the grant expects. The local revision stays, so this still
   * counts as the same decision. Returns null when no grant is pending, since a revoke expects no
   * revision.
   */
  rebaseGrant(identity: SignedInIdentity, serverRevision: number): PendingGrant | null {
    const pending = this.getPending(identity)
    if (pending?.state !== "grant") return null
    const rebased = { ...pending, expectedServerRevision: serverRevision }
    this.persist(rebased)
    return rebased
  }

  /**
   * Removes the record only if it is still the one the caller dealt with. If 3 was sent and the
   * user has since decided again as 4, clearing 3 returns false and 4 stays pending.
   */
  clearIfRevision(identity: SignedInIdentity, revision: number): boolean {
    const { [localAiIdentityKey(identity)]: pending, ...others } = readPendingLocalAiConsents()
    if (pending?.revision !== revision) return false
    writePendingLocalAiConsents(others)
    return true
  }

  markMayHaveReachedServer(record: LocalAiPendingConsent): LocalAiPendingConsent {
    // A revoke needs no mark, because the mark only decides how a grant is taken back later.
    if (record.state !== "grant" || record.deliveryState === "MAY_HAVE_REACHED_SERVER") {
      return record
    }
    const marked = { ...record, deliveryState: "MAY_HAVE_REACHED_SERVER" } as const
    this.persist(marked)
    return marked
  }

  /** Takes a grant back: the service must hear of it only if it may know of the grant. */
  convertAmbiguousGrantToRevoke(identity: SignedInIdentity): LocalAiPendingConsent | null {
    const pending = this.getPending(identity)
    if (pending?.state !== "grant") return null
    if (pending.deliveryState === "NOT_DISPATCHED") {
      this.clearIfRevision(identity, pending.revision)
      return null
    }
    // Created as a new decision so that it gets its own local revision; a late acknowledgement of
    // the grant then can't clear the revoke.
    return this.createPending({ ...pending, state: "revoke" })
  }

  expireGrant(identity: SignedInIdentity): "UNCHANGED" | "REVOKE_PENDING" | "DISCARDED" {
    if (this.getPending(identity)?.state !== "grant") return "UNCHANGED"
    return this.convertAmbiguousGrantToRevoke(identity) ? "REVOKE_PENDING" : "DISCARDED"
  }

  expireOverdueGrant(identity: SignedInIdentity, nowMs: number): boolean {
    const pending = this.getPending(identity)
    const decidedAt = Date.parse(pending?.timestamp ?? "")
    // An unreadable timestamp gives NaN and expires nothing. A grant whose age equals the limit
    // exactly is already overdue, while a revoke never expires, because `expireGrant` leaves it
    // unchanged.
    if (Number.isNaN(decidedAt) || nowMs - decidedAt < LOCAL_AI_GRANT_TTL_MS) return false
    return this.expireGrant(identity) !== "UNCHANGED"
  }

  async drain(
    identity: SignedInIdentity,
    send: (body: LocalAiConsentRequest) => Promise<{ consentRevision: number }>,
  ): Promise<DrainResult> {
    const pending = this.getPending(identity)
    if (!pending) return "NO_PENDING"
    if (pending.state === "grant" && pending.expectedServerRevision === undefined) {
      return "BOOTSTRAP_REQUIRED"
    }
    // Stored before sending: the app may be killed before the answer comes.
    const sent = this.markMayHaveReachedServer(pending)
    let acknowledged: number
    try {
      acknowledged = (await send(buildLocalAiConsentRequest(sent))).consentRevision
    } catch (error) {
      // Only failures of the send itself are wrapped; storage errors from the steps around it
      // reach the caller as they are.
      throw new LocalAiConsentDispatchError(error, sent)
    }
    this.setServerRevision(identity, acknowledged)
    if (this.clearIfRevision(identity, sent.revision)) return "ACKED"
    // A newer decision replaced the sent one, whose acknowledgement has just moved the service on.
    // If 2 was sent and acknowledged with server revision 8, a waiting grant 3 must now expect 8.
    // A waiting revoke is left alone.
    this.rebaseGrant(identity, acknowledged)
    return "SUPERSEDED"
  }

  reconcileGrantConflict(
    identity: SignedInIdentity,
    revision: number,
    conflict: LocalAiConsentConflict,
    expectedPolicyVersion: string = LOCAL_AI_POLICY_VERSION,
  ): "REMOTE_GRANT_MATCHES" | "LOCAL_AUTHORIZATION_INVALID" {
    this.setServerRevision(identity, conflict.currentRevision)
    // A grant that met a conflict isn't sent again, whatever the result. The state reported by the
    // service decides whether the local authorization may stay.
    this.clearIfRevision(identity, revision)
    return conflict.currentGranted && conflict.policyVersion === expectedPolicyVersion
      ? "REMOTE_GRANT_MATCHES"
      : "LOCAL_AUTHORIZATION_INVALID"
  }
}
