import { afterEach, beforeEach, expect, it, vi } from "vitest"
import { createAiChat } from "@/assistant/conversation/state/testing"
import { createTurnOrchestrator } from "@/assistant/conversation/turn/testing"
import { answerStreams, signInAs, streamed } from "@/assistant/service/requests/testing"
import { useVoiceSettingsStore } from "@/assistant/service/speech"
import { fakeAudio } from "@/assistant/service/speech/testing"
import { answerRequests, type FakeAnswer } from "@/core/http/testing"
import { createVoiceCall } from "./voiceCall"

beforeEach(() => {
  vi.useFakeTimers()
  signInAs("u")
  useVoiceSettingsStore.getState().setMode("auto")
})
afterEach(() => vi.useRealTimers())

const answer = (content: string) =>
  streamed([
    { event: "message.started", conversation_id: "c", request_id: "r" },
    { event: "message.delta", content },
    { event: "message.completed" },
  ])

/** A call over the real chat and its receipts; only the service, the microphone and time are made up. */
function conversation({ local = false } = {}) {
  const audio = fakeAudio()
  const heard: FakeAnswer[] = []
  const requests = answerRequests(({ line }) =>
    line.endsWith("/stt")
      ? (heard.shift() ?? { data: { text: "How warm is it?" } })
      : { data: new Blob(["speech"]) },
  )
  const chat = createAiChat()
  const context = { mode: "ask", message: "", locale: "en", userContext: null } as const
  const turn = createTurnOrchestrator(() => ({
    identityKey: "t:u",
    providerSignals: { flagsAiChat: true, localAiReady: true, online: true },
    providerMode: local ? "LOCAL_THEN_CLOUD" : "EXTERNAL_ONLY",
    chatMode: "ask",
    locale: "en",
    conversationId: null,
    chat,
    getContext: () => ({
      ...context,
      conversationId: null,
      providerMode: "EXTERNAL_ONLY",
      tab: "overview",
      entity: null,
      period: null,
      approvedTools: [],
    }),
    getLocalHistory: () => [],
    async localTurn(_text, onDelta) {
      onDelta("It is warm. Really.")
      return { ok: true }
    },
  }))
  const call = createVoiceCall(() => ({
    chat,
    turn,
    locale: "en",
    stop: chat.stop,
    notice: () => null,
    chatFailure: () => chat.store.getState().error,
    failureText: (_error, otherwise) => otherwise,
  }))
  const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms)
  /** The receipt's digest takes real time. */
  const untilAnswered = () =>
    vi.waitFor(() => {
      const { state } = call.store.getState()
      expect(state === "listening" || turn.store.getState().receipt !== null).toBe(true)
    })
  return {
    audio,
    heard,
    chat,
    turn,
    call,
    pass,
    untilAnswered,
    spoken: () => requests.filter(({ line }) => line.endsWith("/tts")).length,
    state: () => call.store.getState().state,
    async begin() {
      const started = call.start()
      turn.confirmVoiceCapture()
      await started
      await pass(500)
    },
    async say(ms = 1000) {
      audio.level = 0.3
      await pass(ms)
      audio.level = 0
      await pass(2500)
      await untilAnswered()
    },
  }
}

it("listens, asks for leave, speaks the reply and listens again", async () => {
  const { begin, say, call, pass, audio, state, turn } = conversation()
  answerStreams(answer("It is warm. Really."))
  await begin()
  expect(state()).toBe("listening")
  await say()
  expect([state(), call.store.getState().transcript]).toEqual(["thinking", "How warm is it?"])
  expect(turn.store.getState().state).toBe("RECEIPT_PENDING")
  await call.confirmReceipt()
  await pass(100)
  expect([state(), call.store.getState().reply]).toEqual(["speaking", "It is warm. Really."])
  audio.playing[0]?.end()
  await pass(100)
  audio.playing[0]?.end()
  await pass(100)
  expect(state()).toBe("listening")
  call.hangup()
  await pass(100)
  expect([audio.openTracks(), audio.openContexts(), state()]).toEqual([0, 0, "idle"])
})

it("falls silent when the grower talks over the reply, and takes that for the next question", async () => {
  const { begin, say, call, pass, audio, state, heard } = conversation()
  answerStreams(answer("It is warm. Really."))
  await begin()
  await say()
  await call.confirmReceipt()
  await pass(100)
  heard.push({ data: { text: "And the humidity?" } })
  audio.level = 0.3
  await pass(400)
  expect([state(), audio.playing.length]).toEqual(["listening", 0])
  await say()
  expect([state(), call.store.getState().transcript]).toEqual(["thinking", "And the humidity?"])
  call.hangup()
})

it("speaks nothing more of a reply that is interrupted while it is being written", async () => {
  const { begin, say, call, pass, audio, state, spoken } = conversation()
  const content = "It is warm. And what I wanted to add"
  const unfinished = [
    { event: "message.started", conversation_id: "c", request_id: "r" },
    { event: "message.delta", content },
  ]
  answerStreams(streamed(unfinished, "stays"))
  await begin()
  await say()
  await call.confirmReceipt()
  await pass(100)
  expect([state(), spoken()]).toEqual(["speaking", 1])
  audio.level = 0.3
  await pass(400)
  expect([state(), spoken()]).toEqual(["listening", 1])
  call.hangup()
})

it("says in the call what went wrong, and goes on", async () => {
  const { begin, say, call, pass, state, heard } = conversation()
  answerStreams(streamed([{ event: "message.error", message: "I have lost my thread." }]))
  heard.push({ status: 500 })
  await begin()
  await say()
  expect(state()).toBe("listening")
  expect(call.store.getState().error).toMatch(/went wrong/)
  await say()
  expect(call.store.getState().error).toBeNull()
  await call.confirmReceipt()
  await pass(100)
  expect([state(), call.store.getState().error]).toEqual(["listening", "I have lost my thread."])
  call.hangup()
})

it("hangs up when the chat needs the grower's consent", async () => {
  const { begin, say, call, pass } = conversation()
  const refused = { event: "message.error", code: "ai_consent_required", message: "Consent" }
  answerStreams(streamed([refused]))
  await begin()
  await say()
  await call.confirmReceipt()
  await pass(100)
  expect(call.store.getState().active).toBe(false)
})

it("drops a waiting question when the talk button is pressed, and asks the next one", async () => {
  const { begin, say, call, pass, state, heard, turn, untilAnswered } = conversation()
  answerStreams(answer("It is warm."))
  await begin()
  await say()
  expect(turn.store.getState().receipt?.view.messagePreview).toBe("How warm is it?")
  call.setMode("manual")
  call.pressTalk()
  expect([state(), turn.store.getState().receipt]).toEqual(["listening", null])
  heard.push({ data: { text: "And the humidity?" } })
  await pass(1000)
  call.releaseTalk()
  await pass(100)
  await untilAnswered()
  expect(state()).toBe("thinking")
  expect(turn.store.getState().receipt?.view.messagePreview).toBe("And the humidity?")
  call.pressTalk()
  await pass(200)
  call.releaseTalk()
  await pass(100)
  expect(state()).toBe("listening")
  call.hangup()
})

it("shows an answer of the device's own model without speaking it", async () => {
  const { begin, say, call, state, spoken } = conversation({ local: true })
  await begin()
  await say()
  expect([state(), call.store.getState().reply]).toEqual(["listening", "It is warm. Really."])
  expect(spoken()).toBe(0)
  call.hangup()
})

it("releases a microphone that is granted after hanging up", async () => {
  const { begin, call, pass, audio, turn } = conversation()
  audio.grant = () => new Promise((resolve) => setTimeout(resolve, 2000))
  await begin()
  call.hangup()
  await pass(3000)
  expect([audio.tracks.length, audio.openTracks(), audio.openContexts()]).toEqual([1, 0, 0])

  const starting = call.start()
  call.hangup()
  turn.confirmVoiceCapture()
  await starting
  expect(call.store.getState().active).toBe(false)
  expect(turn.requestVoiceCaptureAccess("mic")).toBeTruthy()
})

it("asks for the microphone again after it was lost", async () => {
  const { begin, call, pass, audio, state, turn } = conversation()
  await begin()
  audio.tracks[0]?.breakOff()
  expect([state(), call.store.getState().error]).toEqual([
    "error",
    expect.stringContaining("microphone"),
  ])
  const retried = call.retry()
  turn.confirmVoiceCapture()
  await retried
  await pass(100)
  expect([state(), audio.openTracks()]).toEqual(["listening", 1])
  call.hangup()
})

it("doesn't listen for ever to somebody who put the phone away in mid-sentence", async () => {
  const { begin, call, pass, audio } = conversation()
  await begin()
  await pass(1000)
  audio.level = 0.3
  await pass(1000)
  expect(call.store.getState().isTalking).toBe(true)
  vi.stubGlobal("requestAnimationFrame", () => 0)
  await pass(200_000)
  expect([call.store.getState().active, audio.openTracks()]).toEqual([false, 0])
  vi.unstubAllGlobals()
})

it("hangs up after half a minute of silence, but not on somebody who talks", async () => {
  const { begin, call, pass, audio } = conversation()
  await begin()
  for (let sentence = 0; sentence < 40; sentence++) {
    audio.level = 0.3
    await pass(600)
    audio.level = 0
    await pass(400)
  }
  expect(call.store.getState().active).toBe(true)
  call.hangup()
  await begin()
  await pass(30_000)
  expect(call.store.getState().active).toBe(false)
})
