/*
 * Carries each user's consent decisions from the device to the service and brings the service's
 * view back. Granting and revoking change the local authorization at once, queue the decision in
 * the outbox and then try to sync; errors during a sync are swallowed, so the queued decision
 * waits for a later occasion. One run per identity is allowed, and a run that finds a newer
 * decision at its end starts another. A timer for each identity ends grants that stay undelivered
 * for a day, even offline.
 */
import {
  clearTurnJournal,
  getLocalAiInstallationId,
  removeLocalAssistantProfile,
} from "@/assistant/onDevice/records"
import type { SignedInIdentity } from "@/core/session"
import {
  clearLocalAiAuthorization,
  getLocalAiAuthorization,
  grantLocalAiAuthorizationThen,
  LOCAL_AI_POLICY_VERSION,
} from "./authorization"
import type { LocalAiConsentManager } from "./consentManager"
import {
  LOCAL_AI_GRANT_TTL_MS,
  type LocalAiPendingConsent,
  localAiIdentityKey,
} from "./consentRecords"
import { verifyLocalAiConsent } from "./consentTransport"
import { deliverLocalAiConsent } from "./delivery"
import type { LocalAiConsentOutbox } from "./outbox"

interface ConsentSyncEnv {
  outbox: LocalAiConsentOutbox
  isCurrentIdentity(identity: SignedInIdentity): boolean
  isOnline(): Promise<boolean>
  deliver?: typeof deliverLocalAiConsent
  verify?: typeof verifyLocalAiConsent
  nowMs?: () => number
}

/** Brings the users' decisions to the service, and the service's back; each user's one at a time. */
export class LocalAiConsentSync implements LocalAiConsentManager {
  readonly #env: Required<ConsentSyncEnv>
  readonly #running = new Set<string>()
  readonly #expiries = new Map<string, ReturnType<typeof setTimeout>>()

  constructor(env: ConsentSyncEnv) {
    this.#env = {
      deliver: deliverLocalAiConsent,
      verify: verifyLocalAiConsent,
      nowMs: Date.now,
      ...env,
    }
  }

  async grant(identity: SignedInIdentity, timestamp: string): Promise<void> {
    // If the decision can't be queued, the authorization is taken back and the call rejects. A
    // failed delivery, by contrast, doesn't reject.
    grantLocalAiAuthorizationThen(identity, timestamp, () => {
      this.#queue(identity, "grant", timestamp)
    })
    await this.sync(identity)
  }

  async revoke(identity: SignedInIdentity, timestamp: string): Promise<void> {
    // Cleared first, so the authorization is gone even if queueing throws.
    clearLocalAiAuthorization(identity)
    this.#queue(identity, "revoke", timestamp)
    await this.sync(identity)
  }

  async sync(identity: SignedInIdentity): Promise<void> {
    const key = localAiIdentityKey(identity)
    const { outbox, isCurrentIdentity, nowMs } = this.#env
    // A call during a running sync is dropped; the check in the finally block picks up what it
    // would have sent.
    if (!isCurrentIdentity(identity) || this.#running.has(key)) return
    this.#running.add(key)
    let isRepeated = false
    let revision: number | undefined
    try {
      this.enforcePolicyVersion(identity)
      if (outbox.expireOverdueGrant(identity, nowMs())) clearLocalAiAuthorization(identity)
      this.scheduleExpiry(identity)
      // Noted after the policy and expiry steps, so what they queue counts as part of this run and
      // not as news.
      revision = outbox.getPending(identity)?.revision
      isRepeated = await this.#exchange(identity)
    } catch {
      // The decision stays where it is: the next occasion tries again.
    } finally {
      const left = outbox.getPending(identity)
      // Another revision means a decision made during the run. One left over with the same
      // revision isn't retried at once, which keeps a failing service from causing an endless
      // loop.
      if (left && left.revision !== revision) isRepeated = true
      // Must come before the repeated call below, which would otherwise be dropped as already
      // running.
      this.#running.delete(key)
      this.scheduleExpiry(identity)
    }
    if (isRepeated && isCurrentIdentity(identity)) void this.sync(identity)
  }

  /** True when something newer waits to be sent. */
  async #exchange(identity: SignedInIdentity): Promise<boolean> {
    const { outbox, isCurrentIdentity, isOnline, deliver, verify } = this.#env
    // The user may have signed out while the connection was being checked, so the identity is
    // tested again after the wait.
    if (!(await isOnline()) || !isCurrentIdentity(identity)) return false
    const isSuperseded = (await deliver(outbox, identity)) === "SUPERSEDED"
    // Passed on as a function, so that the condition can be asked again after a request: a new
    // decision made meanwhile should outweigh the service's older view.
    const isSettled = () => isCurrentIdentity(identity) && !outbox.getPending(identity)
    if (isSettled()) await verify(outbox, identity, isSettled)
    return isSuperseded
  }

  /** An authorization for former rules counts no longer, and the service shall know. */
  enforcePolicyVersion(identity: SignedInIdentity): void {
    const { outbox, nowMs } = this.#env
    const version = getLocalAiAuthorization(identity)?.policyVersion
    if (version === undefined || version === LOCAL_AI_POLICY_VERSION) return
    clearLocalAiAuthorization(identity)
    // Read before the conversion, which can change what is pending. If a decision was already
    // waiting, no further revocation is queued.
    const wasPending = outbox.getPending(identity) !== null
    outbox.convertAmbiguousGrantToRevoke(identity)
    if (wasPending) return
    this.#queue(identity, "revoke", new Date(nowMs()).toISOString(), version)
  }

  /** A grant that the service doesn't learn of within a day ends, also without a connection. */
  scheduleExpiry(identity: SignedInIdentity): void {
    const { outbox, nowMs } = this.#env
    const key = localAiIdentityKey(identity)
    clearTimeout(this.#expiries.get(key))
    this.#expiries.delete(key)
    const pending = outbox.getPending(identity)
    const decidedAt = Date.parse(pending?.timestamp ?? "")
    if (pending?.state !== "grant" || Number.isNaN(decidedAt)) return
    const expire = () => {
      // The timer belongs to one revision; a decision made later must not be ended by it.
      if (outbox.getPending(identity)?.revision === pending.revision) {
        outbox.expireGrant(identity)
        clearLocalAiAuthorization(identity)
      }
      this.scheduleExpiry(identity)
    }
    // A grant from noon looked at by 18:00 leaves 18 hours, or 64,800,000 ms. An overdue one gives
    // 0 and ends as soon as timers run.
    const wait = Math.max(0, decidedAt + LOCAL_AI_GRANT_TTL_MS - nowMs())
    this.#expiries.set(key, setTimeout(expire, wait))
  }

  onSessionEnd(identity: SignedInIdentity): void {
    clearLocalAiAuthorization(identity)
    clearTurnJournal(identity)
    removeLocalAssistantProfile({ ...identity, deviceId: getLocalAiInstallationId() })
    // Nothing is sent here. A revocation that results stays in the outbox, since sync refuses
    // identities that aren't current, and goes out once this user is signed in again.
    this.#env.outbox.convertAmbiguousGrantToRevoke(identity)
    // Drops the timer of a grant that has just become a revocation.
    this.scheduleExpiry(identity)
  }

  dispose(): void {
    for (const timer of this.#expiries.values()) clearTimeout(timer)
    this.#expiries.clear()
  }

  #queue(
    { tenantId, userId }: SignedInIdentity,
    state: LocalAiPendingConsent["state"],
    timestamp: string,
    policyVersion = LOCAL_AI_POLICY_VERSION,
  ): void {
    this.#env.outbox.createPending({ tenantId, userId, policyVersion, state, timestamp })
  }
}
