/*
 * Runs the consent sync and its outbox against a fake service that keeps a consent and its
 * revision. Each test changes the connection, the signed-in user or the way answers travel back,
 * then compares three things: the authorization on the device, what is still pending, and what the
 * service holds. Time is faked and starts at noon, so the one-day expiry can be reached exactly.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from "vitest"
import { answerRequests, type FakeAnswer } from "@/core/http/testing"
import type { SignedInIdentity } from "@/core/session"
import { kvStorage } from "@/core/storage"
import { isLocalAiAuthorized, setLocalAiAuthorization } from "./authorization"
import { LocalAiConsentSync } from "./consentSync"
import type { LocalAiConsentRequest } from "./consentTransport"
import { LocalAiConsentOutbox } from "./outbox"

const ANA = { tenantId: "greenhouse", userId: "ana" }
const NOON = "2026-03-01T12:00:00.000Z"
const HOUR = 3_600_000

beforeEach(() => {
  localStorage.clear()
  vi.useFakeTimers({ now: new Date(NOON) })
})
afterEach(() => vi.useRealTimers())

/** A device and the service's consent, which starts as given. */
function setUp(consent = { granted: false, revision: 7, version: "local-ai-v1" }) {
  // The callbacks below read this object at each call, so a test can go offline or switch users
  // halfway.
  const world = {
    online: true,
    signedIn: ANA as SignedInIdentity,
    consent,
    /** What happens to the next answer on its way back. */
    onAnswer: async (answer: FakeAnswer): Promise<FakeAnswer> => answer,
  }
  const described = () => ({
    consents: [
      {
        consent_type: "local_ai",
        granted: consent.granted,
        policy_version: consent.version,
        consent_revision: consent.revision,
      },
    ],
  })
  const sent = answerRequests(async ({ line, body }) => {
    if (line === "GET /consent") return { data: described() }
    const item = (body as LocalAiConsentRequest).items[0]!
    // A request without an expected revision matches whatever the service has. A grant at 3
    // against revision 7 gets a 409 that describes the current consent and changes nothing.
    if ((item.expected_server_revision ?? consent.revision) !== consent.revision) {
      const detail = {
        consent_type: "local_ai",
        current_revision: consent.revision,
        current_granted: consent.granted,
        local_ai_policy_version: consent.version,
      }
      return { status: 409, data: { detail } }
    }
    consent.granted = item.granted
    consent.version = item.local_ai_policy_version
    consent.revision += 1
    // The consent has already changed when onAnswer runs, so a test can lose the answer without
    // undoing the decision.
    return world.onAnswer({ data: described() })
  })
  const outbox = new LocalAiConsentOutbox()
  const sync = new LocalAiConsentSync({
    outbox,
    isCurrentIdentity: (identity) => identity.userId === world.signedIn.userId,
    isOnline: async () => world.online,
  })
  // Lists the decisions sent, in order, as short texts such as "grant at 7"; reading requests are
  // left out.
  const decisions = () =>
    sent
      .filter(({ line }) => line === "PUT /consent")
      .map(({ body }) => {
        const { granted, expected_server_revision } = (body as LocalAiConsentRequest).items[0]!
        return granted ? `grant at ${expected_server_revision}` : "revoke"
      })
  // Lets a repeated sync finish, which the sync starts without anyone awaiting it.
  const settled = () => vi.advanceTimersByTimeAsync(10)
  return { world, consent, sent, outbox, sync, decisions, settled }
}

it("delivers a grant made offline once, at the service's revision", async () => {
  const { world, consent, outbox, sync, decisions } = setUp()
  world.online = false
  await sync.grant(ANA, NOON)
  expect(isLocalAiAuthorized(ANA)).toBe(true)
  expect(decisions()).toEqual([])

  world.online = true
  // Of the two simultaneous calls, the second returns at once because the first is still running;
  // the third finds nothing left to deliver. That is why one grant is expected, and it raises the
  // revision from 7 to 8.
  await Promise.all([sync.sync(ANA), sync.sync(ANA)])
  await sync.sync(ANA)
  expect(decisions()).toEqual(["grant at 7"])
  expect(consent).toMatchObject({ granted: true, revision: 8 })
  expect(outbox.getPending(ANA)).toBeNull()
  expect(isLocalAiAuthorized(ANA)).toBe(true)
})

it("sends a decision that was changed while the former one was on its way", async () => {
  const { world, consent, sync, decisions, settled } = setUp()
  world.onAnswer = async (answer) => {
    // Replaced first, or the answer to the revocation would trigger another revocation, and so on.
    world.onAnswer = async (next) => next
    // Awaiting this inside the answer doesn't block: the sync within revoke returns at once
    // because the grant's sync is still running. That one then notices the newer decision and
    // starts again.
    await sync.revoke(ANA, NOON)
    return answer
  }
  await sync.grant(ANA, NOON)
  await settled()
  expect(decisions()).toEqual(["grant at 7", "revoke"])
  expect(consent.granted).toBe(false)
  expect(isLocalAiAuthorized(ANA)).toBe(false)
})

describe("when another device has decided meanwhile", () => {
  it.each([true, false])("and the service's consent is %s", async (granted) => {
    const { consent, outbox, sync } = setUp()
    // The device believes in revision 3 while the service stands at 7, so a grant sent at 3 is
    // turned down and the service's own consent has to win.
    outbox.setServerRevision(ANA, 3)
    consent.granted = granted
    await sync.grant(ANA, NOON)
    expect(isLocalAiAuthorized(ANA)).toBe(granted)
    expect(outbox.getPending(ANA)).toBeNull()
    expect(outbox.getServerRevision(ANA)).toEqual({ status: "known", revision: 7 })
  })

  it("follows it at the next occasion", async () => {
    const { consent, sync } = setUp()
    await sync.grant(ANA, NOON)
    // Changed behind the device's back. With nothing pending, the next sync compares the service's
    // consent and follows it.
    consent.granted = false
    await sync.sync(ANA)
    expect(isLocalAiAuthorized(ANA)).toBe(false)
  })
})

describe("a grant that the service hasn't confirmed within a day", () => {
  it("is forgotten if it never left", async () => {
    const { world, outbox, sync } = setUp()
    world.online = false
    await sync.grant(ANA, NOON)
    // One millisecond before the limit the grant still holds; the next step reaches it exactly.
    await vi.advanceTimersByTimeAsync(24 * HOUR - 1)
    expect(isLocalAiAuthorized(ANA)).toBe(true)
    await vi.advanceTimersByTimeAsync(1)
    expect(isLocalAiAuthorized(ANA)).toBe(false)
    expect(outbox.getPending(ANA)).toBeNull()
  })

  it("is taken back if it may have arrived", async () => {
    const { world, consent, outbox, sync, decisions } = setUp()
    // The service takes the grant but the device never hears so, which leaves it unclear whether
    // the grant arrived.
    world.onAnswer = async () => ({ status: 0 })
    await sync.grant(ANA, NOON)
    expect(consent.granted).toBe(true)
    await vi.advanceTimersByTimeAsync(24 * HOUR)
    // Simply forgetting the grant would leave the service with a consent that the device has
    // dropped, so a revocation takes its place.
    expect(outbox.getPending(ANA)).toMatchObject({ state: "revoke" })
    world.onAnswer = async (answer) => answer
    await sync.sync(ANA)
    expect(decisions().at(-1)).toBe("revoke")
    expect(consent.granted).toBe(false)
  })
})

it("leaves nothing of a user who signs out but what the service must still hear", async () => {
  const { world, outbox, sync, sent } = setUp()
  world.onAnswer = async () => ({ status: 0 })
  await sync.grant(ANA, NOON)
  // The profile's key ends with the installation's id, so the test stores one under the key that
  // the sign-out is expected to use.
  const installation = localStorage.getItem("caldrimo-local-ai-installation-id") ?? "phone"
  localStorage.setItem("caldrimo-local-ai-installation-id", installation)
  const profile = `caldrimo-local-assistant-profile:greenhouse:ana:${installation}`
  localStorage.setItem(profile, '{"assistantName":"Salvia"}')

  world.signedIn = { ...ANA, userId: "ben" }
  sync.onSessionEnd(ANA)
  expect(isLocalAiAuthorized(ANA)).toBe(false)
  expect(localStorage.getItem(profile)).toBeNull()
  expect(outbox.getPending(ANA)).toMatchObject({ state: "revoke" })
  const before = sent.length
  // The revocation is still waiting, but Ana is no longer the current user, so nothing may be sent
  // for her.
  await sync.sync(ANA)
  expect(sent.length).toBe(before)
})

it("ends an authorization for former rules, and tells the service", async () => {
  const { consent, sync, decisions } = setUp({ granted: true, revision: 1, version: "v0" })
  setLocalAiAuthorization(ANA, NOON)
  const key = "caldrimo-local-ai-authorization:greenhouse:ana"
  // Saving always writes the current version, so the stored text is altered to look like a record
  // from former rules.
  localStorage.setItem(key, localStorage.getItem(key)!.replace("local-ai-v1", "v0"))
  await sync.sync(ANA)
  expect(decisions()).toEqual(["revoke"])
  // The revocation carries the version that the user had agreed to, not the current one.
  expect(consent).toMatchObject({ granted: false, version: "v0" })
  expect(localStorage.getItem(key)).toBeNull()
})

it("grants nothing that it can't keep for the service", async () => {
  const { sync } = setUp()
  const { setRaw } = kvStorage
  const write = vi
    .spyOn(kvStorage, "setRaw")
    .mockImplementation((key, text) => !key.includes("pending") && setRaw(key, text))
  // The failed write surfaces as an error from the queueing step, and the authorization saved just
  // before is taken back.
  await expect(sync.grant(ANA, NOON)).rejects.toThrow("LOCAL_AI_CONSENT_NOT_STORED")
  write.mockRestore()
  expect(isLocalAiAuthorized(ANA)).toBe(false)
})
