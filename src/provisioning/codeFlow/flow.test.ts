/*
 * Drives a whole flow through its public methods, with the plugins replaced by fakes and time
 * under the test's control. The variable stored plays the attempt that the phone keeps: the fakes
 * write it, and recoverPending reads it back. Tests send intents with ask, let pending work run,
 * and then judge the snapshot, the fakes' calls and whether a local stage is still open. Each test
 * starts signed in as u1 with nothing stored.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from "vitest"
import { isV3LocalStageActive } from "@/core/http"
import { answerRequests, fakeToken } from "@/core/http/testing"
import { useAuthStore } from "@/core/session"
import type { TargetLinkIntent } from "@/provisioning/targetLink"
import { type ProvisioningFlow, startProvisioningFlow } from "./flow"
import type { StoredAttempt } from "./model/attempt"
import type { ClaimStatus } from "./model/claimStatus"
import { ProvisioningV3, WifiBindV3 } from "./plugins"

// vi.mock is hoisted above the imports, so the factory can't use the fakes defined below. It gives
// empty objects, which beforeEach fills.
vi.mock("./plugins", () => ({ ProvisioningV3: {}, WifiBindV3: {} }))

const DAY = 86_400_000
const device = { deviceId: "d1", unitId: "VK7", name: "Tent" }
/**
 * A device is present just for OWNED, and it is offline unless stated, so claim("OWNED") alone
 * keeps the polling going.
 */
const claim = (status: ClaimStatus["status"], online = "OFFLINE"): ClaimStatus => ({
  status,
  attemptId: "a1",
  expiresAt: "later",
  device: status === "OWNED" ? device : null,
  online: { status: online },
})
const attempt = (over: object = {}) =>
  ({
    pending: true,
    id: "VK7",
    env: "x",
    accountId: "u1",
    attemptId: "a1",
    claimStatus: "PENDING",
    createdAtMs: Date.now(),
    ...over,
  }) as StoredAttempt

let stored: StoredAttempt
let flow: ProvisioningFlow
const phone = {
  recoverPending: vi.fn(async () => stored),
  requestQr: vi.fn(async () => ({ id: "VK7", env: "x" })),
  checkUnitOwnership: vi.fn(async () => ({ status: "FREE" })),
  connectAndScan: vi.fn(async () => ({ id: "VK7", networks: [{ id: "n", label: "Barn" }] })),
  submitWifi: vi.fn(async () => {
    // Saving the Wi-Fi data is what makes the phone keep an attempt; claimAndFollow later fails if
    // it finds none.
    stored = attempt()
    return { configurationSaved: true }
  }),
  createClaim: vi.fn(async (_: { token: string }) => ({ expiresAt: "later" })),
  getClaimStatus: vi.fn(async () => claim("CREATED")),
  cancelClaim: vi.fn(async () => ({ status: "CANCELLED" })),
  closeAttempt: vi.fn(async () => {
    stored = { pending: false }
    return { closed: true }
  }),
  cancel: vi.fn(async () => undefined),
}
const wifi = {
  requestWifiAccess: vi.fn(async () => ({ granted: true })),
  connectToWifi: vi.fn(async () => ({ state: "WIFI_BOUND" })),
  release: vi.fn(async () => ({ state: "IDLE" })),
}

const signIn = (id: string) =>
  useAuthStore.getState().setAuth({ id, tenant_id: "t1" }, fakeToken(id), "refresh", "firebase")
const shown = () => flow.view.getState().snapshot
/**
 * Advancing by 0 ms still lets settled promises and timers that are due run, which is enough for
 * actions answered by the fakes.
 */
const settle = (ms = 0) => vi.advanceTimersByTimeAsync(ms)

async function ask(...intents: (TargetLinkIntent | TargetLinkIntent["type"])[]) {
  for (const intent of intents) {
    // dispatch returns nothing to wait for, so each intent is settled before the next; otherwise
    // the next one would overtake it.
    flow.dispatch(typeof intent === "string" ? ({ type: intent } as TargetLinkIntent) : intent)
    await settle()
  }
}
const submitWifi = { type: "submitWifi", networkId: "n", password: "sunflowers" } as const

beforeEach(async () => {
  vi.useFakeTimers()
  stored = { pending: false }
  Object.assign(ProvisioningV3, phone)
  Object.assign(WifiBindV3, wifi)
  signIn("u1")
  flow = startProvisioningFlow(() => {})
  await settle()
})
afterEach(async () => {
  flow.leave()
  await settle()
  // Holds for every test: leaving must end the local stage, or requests would stay blocked for the
  // rest of the app.
  expect(isV3LocalStageActive()).toBe(false)
  vi.clearAllMocks()
  vi.useRealTimers()
})

/**
 * The stored attempt is set before the new flow starts, because recover runs at once.
 */
async function restartWith(found: StoredAttempt) {
  flow.leave()
  stored = found
  flow = startProvisioningFlow(() => {})
  await settle()
}

it("keeps the service out of reach only while the phone is with the controller", async () => {
  await ask("requestQr", "selectDevice")
  expect(shown()).toMatchObject({ phase: "wifi", confirmed: { paired: true } })
  expect(wifi.connectToWifi).toHaveBeenCalledWith(expect.objectContaining({ ssid: "OMBRI-V3-VK7" }))
  expect(isV3LocalStageActive()).toBe(true)
  await ask(submitWifi)
  expect(isV3LocalStageActive()).toBe(false)
  expect(shown()).toMatchObject({ phase: "server", confirmed: { configurationSaved: true } })
})

it("goes on when the controller closes its network before it has answered", async () => {
  // The attempt is stored although the answer is lost, so the flow can claim, but
  // configurationSaved stays false.
  phone.submitWifi.mockImplementationOnce(async () => {
    stored = attempt()
    throw new Error("V3_LOCAL_TIMEOUT")
  })
  await ask("requestQr", "selectDevice", submitWifi)
  expect(shown()).toMatchObject({ phase: "server", confirmed: { configurationSaved: false } })
})

it("repeats what failed, and lets go of the phone even when it stays with the controller", async () => {
  await ask("requestQr", "selectDevice")
  // One ERROR makes going back fail; the default IDLE then lets the retry succeed.
  wifi.release.mockResolvedValueOnce({ state: "ERROR" })
  flow.goBack()
  await settle()
  expect(shown().interruption).toMatchObject({ canRetry: true })
  await ask("retry")
  expect(shown()).toMatchObject({ phase: "device", confirmed: { paired: false } })

  await ask("selectDevice")
  // The ERROR is used up when the old flow is left. Its stage must end all the same, since
  // abandonController doesn't depend on the release.
  wifi.release.mockResolvedValueOnce({ state: "ERROR" })
  await restartWith({ pending: false })
  expect(isV3LocalStageActive()).toBe(false)
  // Forgets the calls made while leaving, so the one call counted below comes from the new flow's
  // requestQr. It shows that the binding outlives the flow that made it.
  wifi.release.mockClear()
  await ask("requestQr")
  expect(wifi.release, "the binding is still known").toHaveBeenCalledTimes(1)
})

describe("says what happened", () => {
  // Each row holds the case, its arrangement, a part of the expected message and whether a retry
  // is offered. The last row reports a save without setting stored, so the claim is created but no
  // attempt is found.
  const ends: [string, () => void, string, boolean][] = [
    [
      "another controller answers",
      () => phone.connectAndScan.mockResolvedValueOnce({ id: "other", networks: [] }),
      "no es el del QR",
      true,
    ],
    [
      "the claim expires",
      () => phone.getClaimStatus.mockResolvedValueOnce(claim("EXPIRED")),
      "caducó",
      false,
    ],
    [
      "the claim is withdrawn",
      () => phone.getClaimStatus.mockResolvedValueOnce(claim("CANCELLED")),
      "Esta alta se anuló",
      false,
    ],
    [
      "the phone kept no attempt",
      () => phone.submitWifi.mockResolvedValueOnce({ configurationSaved: true }),
      "no pudo guardar el alta",
      false,
    ],
  ]
  it.each(ends)("when %s", async (_, arrange, message, canRetry) => {
    arrange()
    await ask("requestQr", "selectDevice")
    // When the wrong controller answers, the flow doesn't reach the form, so there is nothing to
    // submit.
    if (shown().phase === "wifi") await ask(submitWifi)
    expect(shown().interruption).toMatchObject({
      message: expect.stringContaining(message),
      canRetry,
    })
  })

  it.each([
    ["CREATED", "no llegó al servidor"],
    ["OWNED", "esperando que se conecte"],
  ] as const)("when the time is up and the claim is %s", async (status, message) => {
    phone.getClaimStatus.mockImplementation(async () => claim(status))
    await ask("requestQr", "selectDevice", submitWifi)
    expect(flow.view.getState().waitUntil).not.toBeNull()
    // One second more than the 120 second budget, so the timeout has certainly been handled.
    await settle(121_000)
    expect(shown().interruption?.message).toContain(message)
    expect(flow.view.getState().waitUntil).toBeNull()
    // clearAllMocks forgets calls but keeps this implementation, so the default is put back for
    // the tests that follow.
    phone.getClaimStatus.mockImplementation(async () => claim("CREATED"))
  })
})

it("asks for the password again, unless the controller has arrived meanwhile", async () => {
  await ask("requestQr", "selectDevice", submitWifi)
  await settle(121_000)
  // The controller has become owned just before the cancellation. The flow must stay at the server
  // phase and keep the attempt.
  phone.cancelClaim.mockResolvedValueOnce({ status: "OWNED" })
  flow.retryPassword()
  await settle()
  expect(shown()).toMatchObject({ phase: "server" })
  expect(phone.closeAttempt).not.toHaveBeenCalled()

  // This time the default CANCELLED answers: the attempt is discarded and the form returns with
  // the networks scanned earlier.
  await settle(121_000)
  flow.retryPassword()
  await settle()
  expect(shown()).toMatchObject({ phase: "wifi", data: { networks: [{ id: "n" }] } })
  expect(stored.pending).toBe(false)
})

it("leaves a waiting claim for the next start when it is cancelled", async () => {
  await ask("requestQr", "selectDevice", submitWifi)
  // Three cancellations with different claims: CREATED stays stored, PENDING is discarded, and
  // OWNED is closed on the phone while the message says that the controller is in the account.
  stored = attempt({ claimStatus: "CREATED" })
  await ask("cancel")
  expect(shown().interruption?.message).toBe("El intento V3 se canceló.")
  expect(stored.pending).toBe(true)
  stored = attempt()
  await ask("cancel")
  expect(shown().interruption?.message).toBe("El intento V3 pendiente se descartó.")
  expect(stored.pending).toBe(false)
  stored = attempt({ claimStatus: "OWNED" })
  await ask("cancel")
  expect(shown().interruption?.message).toContain("ya está en tu cuenta")
  expect(stored.pending).toBe(false)
})

it("leaves the old account's controller alone after a change of account", async () => {
  await ask("requestQr", "selectDevice", submitWifi)
  signIn("u2")
  await settle()
  const { revision } = shown()
  // Longer than the whole claim budget. An unchanged revision shows that neither a late status nor
  // the timeout reached the snapshot.
  await settle(130_000)
  expect(shown().revision).toBe(revision)
  expect(shown().interruption).toMatchObject({ kind: "cancel", canRetry: false })
  expect(flow.view.getState().waitUntil).toBeNull()
})

it("renews an expired token once and claims on", async () => {
  const sent = answerRequests(() => ({ data: { access_token: fakeToken("renewed") } }))
  phone.createClaim.mockRejectedValueOnce(new Error("CLAIM_AUTH_EXPIRED"))
  await ask("requestQr", "selectDevice", submitWifi)
  // The renewal is the single request sent through the app's own client; the claim calls go
  // through the fake plugin.
  expect(sent.map(({ line }) => line)).toEqual(["POST /auth/refresh"])
  expect(phone.createClaim.mock.lastCall?.[0].token).toBe(fakeToken("renewed"))
  expect(shown().phase).toBe("server")
})

describe("finds a stored attempt", () => {
  // The first row is a minute over a day old and is dropped without a message, so its flow begins
  // at identification. The last column tells whether the attempt gets closed.
  it.each([
    ["a day old", attempt({ createdAtMs: Date.now() - DAY - 60_000 }), undefined, true],
    ["of today", attempt(), "Puedes reanudarlo o descartarlo", false],
    ["of another account", attempt({ accountId: "u9" }), "pertenece a otra cuenta", false],
    ["that expired", attempt({ claimStatus: "EXPIRED" }), "expiró", true],
  ])("%s", async (_, found, message, closed) => {
    await restartWith(found)
    if (message) expect(shown().interruption?.message).toContain(message)
    else expect(shown().phase).toBe("identification")
    expect(phone.closeAttempt).toHaveBeenCalledTimes(closed ? 1 : 0)
  })

  it("takes up a claim, finishes it and can't be cancelled afterwards", async () => {
    phone.getClaimStatus.mockResolvedValueOnce(claim("OWNED", "ONLINE"))
    // With createdAtMs 1 the attempt is far older than a day, yet a claim that was already created
    // is still followed.
    await restartWith(attempt({ claimStatus: "CREATED", createdAtMs: 1 }))
    expect(shown()).toMatchObject({ phase: "name", device: { id: "d1" } })

    // The id differs in case from the claim's d1, and the rename must still find this record,
    // before and after the name changes.
    const record = { id: "D1", name: "Tent" }
    const answerAsService = () =>
      answerRequests(({ line, body }) => {
        // The update is merged into the record, so the second lookup reads back the new name and
        // confirms it.
        if (line.startsWith("PUT")) Object.assign(record, body)
        return { data: [record] }
      })
    await ask({ type: "submitName", name: " ".repeat(3) })
    expect(shown().formError).toMatchObject({ form: "name" })
    const service = answerRequests(() => ({ status: 500 }))
    await ask({ type: "submitName", name: "Barn" })
    // The failure hits the first lookup, so no update is sent; the form shows the text for an
    // unsaved name instead of the technical one.
    expect(service).toHaveLength(1)
    expect(shown().formError?.message).toContain("No se pudo guardar el nombre.")
    answerAsService()
    await ask({ type: "submitName", name: "  Barn  " })
    expect(shown()).toMatchObject({ phase: "area", device: { label: "Barn" } })
    await ask({ type: "submitArea", areaId: null })
    await ask({ type: "submitNotifications", labelId: null })
    expect(shown()).toMatchObject({ phase: "added", canCancel: false, confirmed: { added: true } })
    expect(stored.pending).toBe(false)
  })
})
