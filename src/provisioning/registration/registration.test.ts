import { afterEach, beforeEach, describe, expect, it, vi } from "vitest"
import { answerRequests, type FakeAnswer, fakeToken } from "@/core/http/testing"
import { useAuthStore } from "@/core/session"
import type { MicroStages } from "./model/stages"
import { pollProvisionStatus } from "./polls"
import { runRegistration } from "./runRegistration"

const waiting = { data: { error: "device_not_seen" } }
const claimed = { data: { provisioned: true, status: "claimed" } }
const ASK_AGAIN = { success: false, needsSetUp: false }
const SET_UP_AGAIN = { success: false, needsSetUp: true }
const ready = { data: { status: "READY_FOR_CLAIM", session_id: "s1" } }

beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(console, "error").mockImplementation(() => undefined)
  vi.spyOn(console, "info").mockImplementation(() => undefined)
  const user = { id: "u1", tenant_id: "t1" }
  useAuthStore.getState().setAuth(user, fakeToken("grower"))
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

/** Answers of the pairing-code question in order, the last one for ever. */
function answerStatus(answers: FakeAnswer[], diagnosis?: unknown) {
  let asked = 0
  return answerRequests(({ line }) =>
    line.includes("diagnostic")
      ? { data: { diagnosis } }
      : (answers[Math.min(asked++, answers.length - 1)] ?? {}),
  )
}

describe("waiting for the controller's registration", () => {
  const nothing: FakeAnswer = { data: {} }
  const dead: FakeAnswer = { status: 0 }
  const times = (n: number, answer: FakeAnswer) => Array.from({ length: n }, () => answer)

  it.each<[string, FakeAnswer[], string, number, object, unknown?]>([
    ["is registered", [waiting, ready], "Device registered successfully", 2, { sessionId: "s1" }],
    ["has no session", [{ data: { provisioned: true } }], "session_id", 1, ASK_AGAIN],
    ["is claimed already", [claimed], "registered successfully", 1, { sessionId: null }],
    ["has an expired code", [{ data: { error: "session_expired" } }], "expired", 1, SET_UP_AGAIN],
    ["has an unknown code", [nothing], "'123456' not found on the server", 10, SET_UP_AGAIN],
    ["can't be asked about", [dead], "couldn't be reached", 10, ASK_AGAIN],
    ["is unknown", [{ status: 404 }], "'123456' not found on the server", 10, SET_UP_AGAIN],
    [
      "is heard of in between",
      [...times(9, nothing), waiting, ...times(9, nothing), ready],
      "registered successfully",
      20,
      { success: true },
    ],
    ["never registers", [waiting], "did not register", 31, SET_UP_AGAIN, " "],
    [
      "never registers, and the service knows why",
      [waiting],
      "wrong password",
      31,
      SET_UP_AGAIN,
      "wrong password",
    ],
  ])("ends when the controller %s", async (_, answers, message, requests, outcome, diagnosis) => {
    const sent = answerStatus(answers, diagnosis)
    const polled = pollProvisionStatus("123456", new AbortController().signal, () => {})
    await vi.runAllTimersAsync()
    expect(await polled).toMatchObject({ ...outcome, message: expect.stringContaining(message) })
    expect(sent).toHaveLength(requests)
  })
})

describe("a registration run", () => {
  function start(answer: (line: string) => FakeAnswer) {
    const sent = answerRequests(({ line }) => answer(line))
    const leaving = new AbortController()
    const seen = { stages: {} as MicroStages, status: "", isClaimed: false, deviceId: "" }
    const ended = runRegistration({
      mac: "AA:BB:CC:DD:EE:FF",
      pairingCode: "123456",
      signal: leaving.signal,
      onStages: (stages) => Object.assign(seen, { stages }),
      onStatus: (status) => Object.assign(seen, { status }),
      onClaimed: () => Object.assign(seen, { isClaimed: true }),
      onSuccess: (deviceId) => Object.assign(seen, { deviceId }),
    })
    return { sent, seen, ended, leave: () => leaving.abort() }
  }
  const online = { data: { found: true, online: true, serial: "CAL-1" } }

  it("claims the controller for the signed-in user and waits until it is online", async () => {
    const answers = [{ status: 0 }, { data: { found: true, online: false, serial: "CAL-1" } }]
    let asked = 0
    const run = start((line) => {
      if (line.includes("provision-status")) return ready
      if (line.includes("/status/mac/AA%3ABB")) return answers[asked++] ?? online
      return {}
    })
    await vi.runAllTimersAsync()
    expect(run.seen).toMatchObject({ status: "success", deviceId: "CAL-1" })
    expect(asked).toBe(3)
    const claim = run.sent.find(({ line }) => line === "POST /claim-device")
    expect(claim).toMatchObject({
      body: { session_id: "s1", pairing_code: "123456" },
      token: fakeToken("grower"),
    })
  })

  it("shows the service's reason when the claim is refused", async () => {
    const refused = { status: 409, data: { detail: "Belongs to somebody else" } }
    const run = start((line) => (line.startsWith("POST") ? refused : ready))
    await vi.runAllTimersAsync()
    expect(run.seen.status).toBe("error")
    expect(run.seen.stages.claim).toEqual({ status: "error", message: "Belongs to somebody else" })
    expect(run.seen.stages.verify.status).toBe("pending")
  })

  it("goes on when only the answer to the claim was lost", async () => {
    let claimed = false
    const run = start((line) => {
      if (line.includes("/status/mac/")) return online
      if (!line.startsWith("POST")) return claimed ? { data: { status: "claimed" } } : ready
      claimed = true
      return { status: 0 }
    })
    await vi.runAllTimersAsync()
    expect(run.seen).toMatchObject({ status: "success", deviceId: "CAL-1" })
  })

  it("sends no second claim when it is repeated after one that had arrived", async () => {
    const run = start((line) => (line.includes("/status/mac/") ? online : claimed))
    await vi.runAllTimersAsync()
    expect(run.seen).toMatchObject({ status: "success", stages: { claim: { status: "success" } } })
    expect(run.sent.filter(({ line }) => line.startsWith("POST"))).toEqual([])
  })

  it("tells of a claim that arrives after the user has left", async () => {
    const run = start((line) => {
      if (line.startsWith("POST")) run.leave()
      return ready
    })
    await vi.runAllTimersAsync()
    expect(run.seen).toMatchObject({ isClaimed: true, status: "running", deviceId: "" })
  })

  it("sends and changes nothing once the user has left", async () => {
    const run = start((line) => (line.includes("provision-status") ? waiting : {}))
    await vi.advanceTimersByTimeAsync(9000)
    run.leave()
    const [stages, requests] = [run.seen.stages, run.sent.length]
    await vi.runAllTimersAsync()
    await run.ended
    expect(run.seen.stages).toBe(stages)
    expect(run.sent).toHaveLength(requests)
  })
})
