/*
 * Drives the orchestrator with a fake chat and a fake on-device model, and checks the snapshot and
 * what reached the service. `conversation` holds each cloud answer open until the test resolves
 * it, so late and overlapping answers can be played in any order. `begin` leads a question up to
 * its receipt; from there a test confirms, cancels or changes something.
 */
import { beforeEach, describe, expect, it, vi } from "vitest"
import type { SealedEnvelope, TurnContext } from "@/assistant/conversation/receipts"
import type { LocalTurnOutcome } from "@/assistant/onDevice/turn"
import { useAiWorkLeaseStore } from "@/assistant/onDevice/workLease"
import type { CloudTurnResult } from "@/assistant/service/requests"
import type { TurnOptions } from "./options"
import { createTurnOrchestrator } from "./orchestrator"

const COMPLETED: CloudTurnResult = { kind: "COMPLETED" }
const FAILED: CloudTurnResult = { kind: "TRANSIENT_FAILURE" }

/** An orchestrator whose answers are given by the test, as late as it likes. */
function conversation(overrides: Partial<TurnOptions> = {}) {
  // Requests and the resolvers in `answers` share an index: `answers[1]` ends the request in
  // `sent[1]`.
  const sent: { request: SealedEnvelope; append?: boolean; retry?: string }[] = []
  const answers: ((result: CloudTurnResult) => void)[] = []
  const context: TurnContext = {
    conversationId: null,
    mode: "ask",
    message: "How warm?",
    locale: "en",
    userContext: null,
    providerMode: "EXTERNAL_ONLY",
    tab: "overview",
    entity: null,
    period: null,
    approvedTools: ["get_devices"],
  }
  // Tests set `errorCode` and `conversationId` directly, and the getters below read them at the
  // time of the call, as they would after a real answer.
  const chat = {
    errorCode: null as string | null,
    conversationId: null as string | null,
    sendApproved: (request: SealedEnvelope, append?: boolean, retry?: string) => {
      sent.push({ request, append, retry })
      return new Promise<CloudTurnResult>((resolve) => answers.push(resolve))
    },
    getErrorCode: () => chat.errorCode,
    getConversationId: () => chat.conversationId,
    getRequestId: () => "r1",
    getUsedCloudTools: () => ["get_devices"],
    beginLocal: vi.fn(),
    appendLocalDelta: vi.fn(),
    completeLocal: vi.fn(),
    failLocal: vi.fn(),
  }
  const options: TurnOptions = {
    identityKey: "t:u",
    providerSignals: { flagsAiChat: true, localAiReady: true, online: true },
    providerMode: "EXTERNAL_ONLY",
    chatMode: "ask",
    locale: "en",
    conversationId: null,
    chat,
    // A copy for each call: a later change to `context` shows at the next reading, not in one
    // already taken.
    getContext: () => ({ ...context }),
    getLocalHistory: () => [],
    localTurn: async () => ({ ok: true }),
    ...overrides,
  }
  // The very same `options` object is handed out each time, so a test can switch a signal in the
  // middle of a turn.
  const turn = createTurnOrchestrator(() => options)
  const state = () => turn.store.getState().state
  return { turn, state, sent, answers, chat, context, options }
}

/** Asks without waiting for the answer. */
async function begin({ turn, state }: ReturnType<typeof conversation>) {
  // Returned inside an object, because an async function would otherwise wait for this promise,
  // which stays open until the receipt is answered.
  const done = turn.send("How warm?")
  await vi.waitFor(() => expect(state()).toBe("RECEIPT_PENDING"))
  return { done }
}

// The lease store is shared by the whole module, so a lease left by one test would still be there
// in the next.
beforeEach(() => useAiWorkLeaseStore.setState({ active: null, maintenance: null }))

describe("the receipt", () => {
  it("can be declined while it is still being prepared", async () => {
    const { turn, state } = conversation()
    const done = turn.send("How warm?")
    // No receipt is shown yet: `send` is still waiting for the request to be prepared, and must
    // find afterwards that it is outdated.
    turn.cancelReceipt()
    expect([await done, state()]).toEqual([false, "CANCELLED"])
  })

  it("stands between the question and the service", async () => {
    const talk = conversation()
    const { done } = await begin(talk)
    // A second question is refused while the first one's receipt is open, and nothing is sent
    // before the confirmation.
    expect(await talk.turn.send("Another")).toBe(false)
    expect(talk.sent).toEqual([])
    expect(await talk.turn.confirmReceipt()).toBe(true)
    await vi.waitFor(() => expect(talk.sent).toHaveLength(1))
    talk.answers[0]?.(COMPLETED)
    expect(await done).toBe(true)
    expect(talk.turn.store.getState()).toMatchObject({
      state: "COMPLETED_CLOUD",
      posterior: { provider: "cloud", tools: ["get_devices"] },
    })
  })

  // The first change alters the context's JSON. The second leaves it equal, so it is the check of
  // the cloud route that has to catch it.
  it.each([
    ["the text", (talk: ReturnType<typeof conversation>) => (talk.context.message = "Else")],
    ["the connection", (talk) => (talk.options.providerSignals.online = false)],
  ] satisfies [string, (talk: ReturnType<typeof conversation>) => void][])(
    "doesn't count any more when %s has changed",
    async (_what, change) => {
      const talk = conversation()
      const { done } = await begin(talk)
      change(talk)
      expect(await talk.turn.confirmReceipt()).toBe(false)
      expect([await done, talk.state(), talk.sent]).toEqual([false, "CANCELLED", []])
    },
  )

  it("isn't disturbed by the late end of the answer before", async () => {
    const talk = conversation()
    await begin(talk)
    await talk.turn.confirmReceipt()
    await vi.waitFor(() => expect(talk.sent).toHaveLength(1))
    // The first receipt took number 1, its dispatch 2, and this receipt takes 3. The answer to
    // number 2 therefore comes too late to touch the snapshot.
    await begin(talk)
    talk.answers[0]?.(FAILED)
    await Promise.resolve()
    expect(talk.state()).toBe("RECEIPT_PENDING")
    expect(await talk.turn.confirmReceipt()).toBe(true)
    await vi.waitFor(() => expect(talk.sent).toHaveLength(2))
  })
})

it("repeats a question that lacked consent, in the conversation opened for it", async () => {
  const talk = conversation()
  const { done } = await begin(talk)
  await talk.turn.confirmReceipt()
  await vi.waitFor(() => expect(talk.sent).toHaveLength(1))
  // As if the service had opened conversation c1 and then refused: the request, made without a
  // conversation, has to be bound to c1 before it can be repeated.
  Object.assign(talk.chat, { errorCode: "ai_consent_required", conversationId: "c1" })
  talk.answers[0]?.(FAILED)
  expect(await done).toBe(false)

  // Without the consent code the next failure is an ordinary one, so the retry survives only
  // because `retryCloudAfterConsent` puts it back.
  talk.chat.errorCode = null
  const failing = talk.turn.retryCloudAfterConsent()
  await vi.waitFor(() => expect(talk.sent).toHaveLength(2))
  expect(talk.sent[1]).toMatchObject({
    request: { conversation_id: "c1" },
    append: false,
    retry: "r1",
  })
  // Binding to the conversation changes the request, and its digest with it.
  expect(talk.sent[1]?.request.requestDigest).not.toBe(talk.sent[0]?.request.requestDigest)
  talk.answers[1]?.(FAILED)
  await failing
  expect(talk.turn.canRetryCloudAfterConsent()).toBe(true)

  const working = talk.turn.retryCloudAfterConsent()
  await vi.waitFor(() => expect(talk.sent).toHaveLength(3))
  talk.answers[2]?.(COMPLETED)
  await working
  expect(talk.turn.hasConsentRetry()).toBe(false)
})

describe("on this device", () => {
  it("answers, and asks the service only when told to", async () => {
    const talk = conversation({ providerMode: "LOCAL_THEN_CLOUD" })
    // Nothing has been answered on the device yet, so this must do nothing.
    await talk.turn.escalate()
    expect(await talk.turn.send("How warm?")).toBe(true)
    expect([talk.state(), talk.sent]).toEqual(["COMPLETED_LOCAL", []])
    const escalated = talk.turn.escalate()
    await vi.waitFor(() => expect(talk.state()).toBe("RECEIPT_PENDING"))
    await talk.turn.confirmReceipt()
    // The question already stands in the chat from the local turn and mustn't be added twice.
    await vi.waitFor(() => expect(talk.sent).toMatchObject([{ append: false }]))
    // In this mode the cloud turn holds the work lease until its answer has come, and gives it
    // back afterwards.
    expect(useAiWorkLeaseStore.getState().active?.owner).toBe("d8-cloud-turn")
    talk.answers[0]?.(COMPLETED)
    await escalated
    expect(useAiWorkLeaseStore.getState().active).toBeNull()
  })

  it("answers the next question as soon as a stopped answer has fallen silent", async () => {
    const log: string[] = []
    const talk = conversation({
      providerMode: "LOCAL_ONLY",
      async localTurn(text, _onDelta, signal) {
        log.push(`${text} begins`)
        // Only the first question hangs until it is stopped. The extra step below makes the model
        // go on for a moment after the abort.
        if (text === "One")
          await new Promise((resolve) => signal.addEventListener("abort", resolve))
        await Promise.resolve()
        log.push(`${text} ends`)
        return { ok: true }
      },
    })
    const first = talk.turn.send("One")
    // Refused at once: the first answer is still running and nobody has stopped it, so there is
    // nothing to wait for.
    expect(await talk.turn.send("Too early")).toBe(false)
    talk.turn.cancelLocal()
    const second = talk.turn.send("Two")
    expect(talk.turn.store.getState().isWaiting).toBe(true)
    expect(await second).toBe(true)
    expect(talk.turn.store.getState().isWaiting).toBe(false)
    await first
    // The two runs must not overlap: "Two" begins after "One" has really ended, not when it was
    // stopped.
    expect(log).toEqual(["One begins", "One ends", "Two begins", "Two ends"])
    expect(talk.state()).toBe("COMPLETED_LOCAL")
  })

  it("says nothing more after another user has come", async () => {
    let speak: (text: string) => void = () => {}
    let end: (outcome: LocalTurnOutcome) => void = () => {}
    const talk = conversation({
      providerMode: "LOCAL_ONLY",
      localTurn: (_text, onDelta) => {
        speak = onDelta
        return new Promise((resolve) => {
          end = resolve
        })
      },
    })
    const done = talk.turn.send("How warm?")
    speak("25")
    talk.turn.reset()
    // Text that arrives after the reset is dropped, so one delta is all the chat gets, and the
    // late end leaves the state at IDLE.
    speak(" degrees")
    end({ ok: true })
    await done
    expect(talk.chat.appendLocalDelta).toHaveBeenCalledTimes(1)
    expect(talk.state()).toBe("IDLE")
  })
})

describe("the microphone", () => {
  it("is lent once at a time, and only with a yes", async () => {
    const { turn, state } = conversation()
    const request = turn.requestVoiceCaptureAccess("mic")
    // Refused while the first request still waits for its yes, and again below while the lease is
    // out.
    expect(turn.requestVoiceCaptureAccess("call")).toBe(false)
    if (!request) throw new Error("refused")
    turn.confirmVoiceCapture()
    const lease = await request.result
    expect(turn.requestVoiceCaptureAccess("call")).toBe(false)
    if (lease) turn.releaseVoiceCapture(lease)
    // Given back, the lease no longer entitles anyone to a transcription.
    await expect(turn.transcribeAudio(new Blob(), "en", lease || ({} as never))).rejects.toThrow(
      "STT_NOT_AUTHORIZED",
    )
    const second = turn.requestVoiceCaptureAccess("call")
    turn.cancelVoiceCapture()
    expect([second && (await second.result), state()]).toEqual([false, "CANCELLED"])
  })

  it("and the voice aren't for what stays on this device", async () => {
    const { turn } = conversation({ providerMode: "LOCAL_ONLY" })
    expect(turn.requestVoiceCaptureAccess("mic")).toBe(false)
    // The mode here would allow the cloud; it is the "local" route of the answer that forbids
    // speaking it through the service.
    const silent = conversation().turn.synthesizeSpeech("Hi", undefined, undefined, "local")
    await expect(silent).rejects.toThrow("TTS_NOT_AUTHORIZED")
  })
})
