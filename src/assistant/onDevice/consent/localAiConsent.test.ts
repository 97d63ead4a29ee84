/*
 * Checks how consent requests are built, which answers are accepted, when verification withdraws
 * the authorization, and what happens when storage fails or holds damaged data. Requests get
 * prepared answers, and local storage is emptied before each test so that no authorization carries
 * over.
 */
import { beforeEach, describe, expect, it, vi } from "vitest"
import { answerRequests } from "@/core/http/testing"
import {
  grantLocalAiAuthorizationThen,
  isLocalAiAuthorized,
  setLocalAiAuthorization,
} from "./authorization"
import { type LocalAiPendingConsent, readConsentMap } from "./consentRecords"
import {
  buildLocalAiConsentRequest,
  putLocalAiConsent,
  verifyLocalAiConsent,
} from "./consentTransport"

const ANA = { tenantId: "greenhouse", userId: "ana" }
const NOW = "2026-03-01T12:00:00Z"
const GRANT: LocalAiPendingConsent = {
  ...ANA,
  state: "grant",
  policyVersion: "local-ai-v1",
  timestamp: NOW,
  revision: 1,
  deliveryState: "NOT_DISPATCHED",
}
const consent = (change: object = {}) => ({
  consent_type: "local_ai",
  granted: true,
  policy_version: "local-ai-v1",
  consent_revision: 7,
  ...change,
})

beforeEach(() => localStorage.clear())

it("sends the expected revision with a grant that knows it, and never with a revoke", () => {
  // The cast allows combinations such as a revoke that still carries an expected revision, which
  // the builder has to drop.
  const itemOf = (pending: object) =>
    buildLocalAiConsentRequest({ ...GRANT, ...pending } as LocalAiPendingConsent).items[0]
  expect(itemOf({})).not.toHaveProperty("expected_server_revision")
  expect(itemOf({ expectedServerRevision: 6 })).toMatchObject({ expected_server_revision: 6 })
  expect(itemOf({ expectedServerRevision: 6, state: "revoke" })).toEqual({
    consent_type: "local_ai",
    granted: false,
    local_ai_policy_version: "local-ai-v1",
  })
})

it("takes only an answer that names the consent's revision", async () => {
  const put = (consents: unknown) => {
    answerRequests(() => ({ data: { consents } }))
    return putLocalAiConsent(buildLocalAiConsentRequest(GRANT), ANA)
  }
  // The unrelated entry comes first to show that the consent is found by its type and not by its
  // position.
  await expect(put([{ consent_type: "terms" }, consent()])).resolves.toEqual({ consentRevision: 7 })
  // A missing list, an empty list and a revision given as text: "7" is refused because it isn't an
  // integer.
  for (const answer of [undefined, [], [consent({ consent_revision: "7" })]]) {
    await expect(put(answer)).rejects.toThrow("LOCAL_AI_CONSENT_ACK_INVALID")
  }
})

describe("checking with the service", () => {
  // Each row changes at most one field of a valid answer. Withdrawing the grant or naming another
  // policy version is enough on its own to end the authorization.
  it.each([
    [{}, "VALID", true],
    [{ granted: false }, "INVALIDATED", false],
    [{ policy_version: "local-ai-v0" }, "INVALIDATED", false],
  ])("an answer with %j", async (change, result, authorized) => {
    const outbox = { setServerRevision: vi.fn() }
    const sent = answerRequests(() => ({ data: { consents: [consent(change)] } }))
    // Nothing is authorized yet, so verification returns without sending a request.
    expect(await verifyLocalAiConsent(outbox, ANA)).toBe("UNCHANGED")
    expect(sent).toEqual([])

    setLocalAiAuthorization(ANA, NOW)
    // The caller calls the answer outdated, so the authorization survives here even in the rows
    // whose same answer clears it two lines further down.
    expect(await verifyLocalAiConsent(outbox, ANA, () => false)).toBe("UNCHANGED")
    expect(isLocalAiAuthorized(ANA)).toBe(true)
    expect(await verifyLocalAiConsent(outbox, ANA)).toBe(result)
    expect(isLocalAiAuthorized(ANA)).toBe(authorized)
    expect(outbox.setServerRevision).toHaveBeenCalledWith(ANA, 7)
  })
})

it("doesn't stay authorized when the grant couldn't be queued", () => {
  const queueing = () =>
    grantLocalAiAuthorizationThen(ANA, NOW, () => {
      throw new Error("storage full")
    })
  expect(queueing).toThrow("storage full")
  expect(isLocalAiAuthorized(ANA)).toBe(false)
})

it("reads damaged records as none", () => {
  localStorage.setItem("records", "{broken")
  expect(readConsentMap("records")).toEqual({})
})
