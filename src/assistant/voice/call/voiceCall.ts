import { createStore, type StoreApi } from "zustand"
import type { AiChat } from "@/assistant/conversation/state"
import type { TurnOrchestrator, VoiceLease, VoiceRequest } from "@/assistant/conversation/turn"
import { isSpuriousTranscript, useVoiceSettingsStore } from "@/assistant/service/speech"
import {
  closeSharedAudioContext,
  createVoiceCapture,
  type VoiceCapture,
  warmUpSharedAudioContext,
} from "@/assistant/voice/capture"
import { createReplySpeechQueue, type ReplySpeechQueue } from "@/assistant/voice/replySpeech"
import { i18n } from "@/i18n"
import { nextVoiceCallState, type VoiceCallEvent, type VoiceCallState } from "./model/callState"

type CallMode = "auto" | "manual"

export interface VoiceCallSnapshot {
  /** A call is running. */
  active: boolean
  state: VoiceCallState
  /** The grower is talking: a voice is heard, or the talk button is held. */
  isTalking: boolean
  mode: CallMode
  /** How loud the reply is right now. */
  amplitude: number
  analyser: AnalyserNode | null
  transcript: string
  reply: string
  /** What went wrong last; the call may go on all the same. */
  error: string | null
}

export interface VoiceCallOptions {
  chat: Pick<AiChat, "store">
  turn: Omit<TurnOrchestrator, "reset">
  locale: string
  /** Ends whatever is being written. */
  stop(): void
  /** Why nobody can be asked right now, such as a missing connection. */
  notice(): string | null
  /** What went wrong with the last answer. */
  chatFailure(): string | null
  failureText(error: unknown, otherwise: string): string
}

export interface VoiceCall {
  store: StoreApi<VoiceCallSnapshot>
  start(): Promise<void>
  /** Also withdraws a call that hasn't begun yet. */
  hangup(): void
  /** After the microphone has failed. */
  retry(): Promise<void>
  setMode(mode: CallMode): void
  pressTalk(): void
  releaseTalk(): void
  confirmReceipt(): Promise<void>
  cancelReceipt(): void
}

const VOICE_CALL_IDLE_HANGUP_MS = 30_000
/** Longer than any sentence: a page out of sight has no frames, in which a sentence could end. */
const UNHEARD_HANGUP_MS = 200_000

/** Turns the chat into a spoken conversation. */
export function createVoiceCall(options: () => VoiceCallOptions): VoiceCall {
  const store = createStore<VoiceCallSnapshot>(() => ({
    active: false,
    state: "idle",
    isTalking: false,
    mode: useVoiceSettingsStore.getState().mode,
    amplitude: 0,
    analyser: null,
    transcript: "",
    reply: "",
    error: null,
  }))
  const { getState: now, setState: change } = store

  // Each request for the microphone and each sentence takes the next number; a result that finds a
  // newer one, or a call that has ended, comes too late.
  let attempts = 0
  let sentences = 0
  let access: VoiceRequest | VoiceLease | null = null
  let capture: VoiceCapture | null = null
  let microphone: AnalyserNode | null = null
  let speech: ReplySpeechQueue | null = null
  let reply: "none" | "awaited" | "streaming" = "none"
  let unfollow = () => {}

  function dispatch(...events: VoiceCallEvent[]) {
    const before = now().state
    const state = events.reduce(nextVoiceCallState, before)
    if (state === before) return
    const isListening = state === "listening"
    change({ state, isTalking: false, ...(isListening ? { analyser: microphone } : {}) })
    // While the reply is heard too: whoever talks over it is recorded from the first word.
    if (now().active && (isListening || state === "speaking")) capture?.rearm()
  }

  function silence() {
    speech?.stop()
    speech = null
  }

  function endTurn() {
    speech = null
    reply = "none"
    change({ amplitude: 0 })
    if (now().state === "thinking") dispatch("REPLY_DONE", "AUDIO_DONE")
    else if (now().state === "speaking") dispatch("AUDIO_DONE")
  }

  function cancelPendingReply() {
    silence()
    endTurn()
  }

  /** The grower has something else to say: whatever is going on for the last sentence ends. */
  function interrupt() {
    const { turn, stop } = options()
    sentences += 1
    // First, or the reply would take the stop for its end and say the rest.
    reply = "none"
    silence()
    stop()
    change({ amplitude: 0 })
    turn.cancelReceipt()
  }

  function releaseAccess() {
    const held = access
    access = null
    if (held) options().turn.releaseVoiceCapture(held)
  }

  async function requestMicrophone(): Promise<"granted" | "declined" | "refused"> {
    const { turn } = options()
    const request = turn.requestVoiceCaptureAccess("call")
    if (!request) return "refused"
    attempts += 1
    const own = attempts
    access = request
    const lease = await request.result
    if (access === request) access = null
    if (!lease) return "declined"
    if (own !== attempts) {
      turn.releaseVoiceCapture(lease)
      return "declined"
    }
    access = lease
    return "granted"
  }

  function openMicrophone(event: "START" | "RETRY") {
    capture?.stop()
    const own = createVoiceCapture({
      onSpeechStart() {
        if (!now().active) return
        if (now().state === "speaking") {
          interrupt()
          dispatch("BARGE_IN")
        }
        if (now().state === "listening") change({ isTalking: true })
      },
      onSpeechEnd: (audio) => void hear(audio),
      onReady(analyser) {
        microphone = analyser
        if (now().state === "listening") change({ analyser })
      },
      onError() {
        releaseAccess()
        if (!now().active) return
        change({ error: i18n.t("ai_chat.mic_permission_error") })
        dispatch("ERROR")
      },
    })
    capture = own
    own.setManual(now().mode === "manual")
    dispatch(event)
    void own.start()
  }

  async function transcribe(audio: Blob): Promise<string> {
    if (audio.size === 0) return ""
    if (access?.kind !== "lease") throw new Error("VOICE_LEASE_MISSING")
    const { turn, locale } = options()
    const { text } = await turn.transcribeAudio(audio, locale, access)
    return text ?? ""
  }

  async function hear(audio: Blob) {
    if (!now().active || now().state !== "listening") return
    dispatch("SPEECH_END")
    sentences += 1
    const own = sentences
    let text = ""
    let error: string | null = null
    try {
      text = await transcribe(audio)
    } catch (failure) {
      const { notice, failureText } = options()
      error = notice() ?? failureText(failure, i18n.t("ai_chat.local_ai.error.generic"))
    }
    if (own !== sentences || now().state !== "transcribing") return
    if (!isSpuriousTranscript(text)) return ask(text)
    if (error) change({ error })
    dispatch("NO_SPEECH")
  }

  async function ask(text: string) {
    const { turn, chat, notice, chatFailure } = options()
    const own = sentences
    reply = "awaited"
    change({ transcript: text, error: null })
    dispatch("TRANSCRIBED")
    const isAnswered = await turn.send(text)
    if (own !== sentences || !now().active) return
    // The chat asks for consent, and can't be seen during a call.
    const needsConsent = chat.store.getState().errorCode === "ai_consent_required"
    if (needsConsent || turn.hasConsentRetry()) return hangup()
    // An answer of the device's own model counts as given even when it has failed.
    const { state } = turn.store.getState()
    if (isAnswered && state !== "LOCAL_ERROR_RECOVERABLE") return
    cancelPendingReply()
    if (state === "CANCELLED") return
    change({ error: notice() ?? chatFailure() ?? i18n.t("ai_chat.local_ai.error.generic") })
  }

  function speak(text: string) {
    const { turn } = options()
    const route = turn.getResponseRoute()
    // What the device's own model has written never leaves the device.
    if (route !== "cloud") return
    speech ??= createReplySpeechQueue(
      (sentence) => {
        const { voiceId, speed } = useVoiceSettingsStore.getState()
        return turn.synthesizeSpeech(sentence, voiceId, speed, route)
      },
      {
        onPlaying(analyser) {
          change({ analyser })
          dispatch("REPLY_DONE")
        },
        onAmplitude: (amplitude) => change({ amplitude }),
        onEnded: endTurn,
        onError: endTurn,
      },
    )
    speech.push(text)
  }

  /** Speaks the reply while it is being written. */
  function followReply() {
    const { isStreaming, messages } = options().chat.store.getState()
    if (reply === "awaited" && isStreaming) reply = "streaming"
    // Until then, the question may still wait for the grower's yes.
    if (reply !== "streaming") return
    const last = messages.at(-1)
    if (last?.role === "assistant" && last.content) {
      if (last.content !== now().reply) change({ reply: last.content })
      speak(last.content)
    }
    if (isStreaming) return
    reply = "none"
    if (speech) speech.finish()
    else endTurn()
  }

  function hangup() {
    attempts += 1
    sentences += 1
    unfollow()
    releaseAccess()
    reply = "none"
    change({ active: false })
    capture?.stop()
    capture = null
    silence()
    closeSharedAudioContext()
    microphone = null
    change({ amplitude: 0, analyser: null })
    dispatch("HANGUP")
  }

  let idle: ReturnType<typeof setTimeout> | undefined
  store.subscribe(({ active, state, isTalking }, before) => {
    const isSame = state === before.state && isTalking === before.isTalking
    if (isSame && active === before.active) return
    clearTimeout(idle)
    if (!active || state !== "listening") return
    idle = setTimeout(hangup, isTalking ? UNHEARD_HANGUP_MS : VOICE_CALL_IDLE_HANGUP_MS)
  })

  return {
    store,
    hangup,
    async start() {
      if (now().active || (await requestMicrophone()) !== "granted") return
      warmUpSharedAudioContext()
      change({ active: true, transcript: "", reply: "", error: null })
      unfollow = options().chat.store.subscribe((chat, before) => {
        if (reply !== "none" && chat.warning !== before.warning) {
          if (chat.warning?.code === "turn_in_progress") change({ reply: chat.warning.message })
        }
        followReply()
      })
      openMicrophone("START")
    },
    async retry() {
      if (!now().active || now().state !== "error") return
      const answer = await requestMicrophone()
      if (answer === "refused") {
        const busy = i18n.t("ai_chat.local_ai.error.busy")
        return change({ error: options().notice() ?? busy })
      }
      if (answer === "declined") return
      change({ error: null })
      silence()
      reply = "none"
      openMicrophone("RETRY")
    },
    setMode(mode) {
      change({ mode, isTalking: false })
      useVoiceSettingsStore.getState().setMode(mode)
      capture?.setManual(mode === "manual")
      if (now().active && now().state === "listening") capture?.rearm()
    },
    pressTalk() {
      if (now().state === "thinking" || now().state === "speaking") {
        interrupt()
        endTurn()
      }
      if (now().state !== "listening") return
      capture?.beginUtterance()
      change({ isTalking: true })
    },
    releaseTalk() {
      capture?.endUtterance()
      change({ isTalking: false })
    },
    async confirmReceipt() {
      if (await options().turn.confirmReceipt()) return
      cancelPendingReply()
      const outdated = i18n.t("ai_chat.context_receipt.outdated")
      change({ error: options().notice() ?? outdated })
    },
    cancelReceipt() {
      options().turn.cancelReceipt()
      cancelPendingReply()
    },
  }
}
