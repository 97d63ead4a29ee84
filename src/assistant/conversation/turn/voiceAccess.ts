/*
 * Guards the microphone and cloud speech behind an explicit yes from the grower. A request sets
 * the one pending slot and shows a receipt in the turn's snapshot; confirming turns it into a held
 * lease under the same id, and cancelling answers the waiting promise with false. While either
 * slot is filled, further requests are refused. Transcription needs the held lease, whereas speech
 * playback needs no lease but depends on the route and the cloud settings.
 */
import { buildVoiceReceipt } from "@/assistant/conversation/receipts"
import { postSpeechToText, postTextToSpeech } from "@/assistant/service/speech"
import { isCloudAllowed, type TurnOptions } from "./options"
import type { ResponseRoute, TurnSnapshot } from "./snapshot"

/** The right to listen, which the grower gives for one use. */
export interface VoiceLease {
  kind: "lease"
  id: string
  owner: string
}

export interface VoiceRequest {
  kind: "request"
  id: string
  owner: string
  /** Settles when the grower has answered. */
  result: Promise<VoiceLease | false>
}

/** What a voice call, a voice message or a read-aloud button may ask of the current conversation. */
export interface VoiceAccess {
  requestVoiceCaptureAccess(owner: string): VoiceRequest | false
  confirmVoiceCapture(): void
  cancelVoiceCapture(): void
  releaseVoiceCapture(held: VoiceRequest | VoiceLease): void
  transcribeAudio(audio: Blob, locale: string, lease: VoiceLease): Promise<{ text?: string }>
  requestSpeechPlaybackAccess(route: ResponseRoute): Promise<boolean>
  synthesizeSpeech(
    text: string,
    voiceId?: string,
    speed?: number,
    route?: ResponseRoute,
  ): Promise<Blob>
}

interface Turn {
  options(): TurnOptions
  snapshot(): TurnSnapshot
  change(members: Partial<TurnSnapshot>): void
  isOpeningReceipt(): boolean
}

const BUSY_STATES = ["RECEIPT_PENDING", "LOCAL_DISPATCHING", "CLOUD_DISPATCHING"]
const NO_RECEIPT = { voiceReceiptPending: false, voiceReceipt: null }

export function createVoiceAccess(turn: Turn) {
  let pending: { request: VoiceRequest; answer: (lease: VoiceLease | false) => void } | null = null
  let held: VoiceLease | null = null
  let requests = 0

  // Clears the pending slot before answering, so a second call finds nothing and returns. A null
  // lease resolves the request with false and moves the turn to CANCELLED; a granted one leaves
  // the turn's state as it was.
  function settle(lease: VoiceLease | null) {
    if (!pending) return
    const { answer } = pending
    pending = null
    held = lease
    answer(lease ?? false)
    turn.change({ ...NO_RECEIPT, ...(lease ? {} : { state: "CANCELLED" }) })
  }

  const mayPlay = (route: ResponseRoute) =>
    route === "cloud" &&
    turn.options().providerMode !== "LOCAL_ONLY" &&
    isCloudAllowed(turn.options())

  const access: VoiceAccess = {
    requestVoiceCaptureAccess(owner) {
      // Refuses while a question is being sent or a receipt is open, because the voice receipt
      // shares the same snapshot.
      const isRefused =
        pending ||
        held ||
        turn.isOpeningReceipt() ||
        BUSY_STATES.includes(turn.snapshot().state) ||
        !isCloudAllowed(turn.options())
      if (isRefused) return false
      requests += 1
      const { promise, resolve } = promiseWithAnswer<VoiceLease | false>()
      const request = { kind: "request", id: `voice-${requests}`, owner, result: promise } as const
      pending = { request, answer: resolve }
      turn.change({ voiceReceiptPending: true, voiceReceipt: buildVoiceReceipt() })
      return request
    },
    confirmVoiceCapture() {
      if (!pending) return
      const { id, owner } = pending.request
      // The cloud permission is asked again, since it may have gone while the receipt was showing;
      // then a yes ends like a cancellation. Otherwise request voice-1 becomes lease voice-1.
      settle(isCloudAllowed(turn.options()) ? { kind: "lease", id, owner } : null)
    },
    cancelVoiceCapture: () => settle(null),
    releaseVoiceCapture(given) {
      if (given.kind === "lease") {
        // Comparing ids keeps a late release of an old lease from freeing the current one.
        if (held?.id === given.id) held = null
      } else if (pending?.request.id === given.id) settle(null)
    },
    async transcribeAudio(audio, locale, lease) {
      // The lease stays held after the upload, so the caller must release it before access can be
      // requested again.
      if (held?.id !== lease.id || !isCloudAllowed(turn.options())) {
        throw new Error("STT_NOT_AUTHORIZED")
      }
      return postSpeechToText(audio, locale)
    },
    requestSpeechPlaybackAccess: async (route) => mayPlay(route),
    async synthesizeSpeech(text, voiceId, speed, route = turn.snapshot().responseRoute) {
      if (!mayPlay(route)) throw new Error("TTS_NOT_AUTHORIZED")
      return postTextToSpeech(text, voiceId, speed)
    },
  }
  return {
    access,
    isPending: () => pending !== null,
    /** Without a word to the screen, whose whole state is being reset. */
    forget() {
      pending?.answer(false)
      pending = null
      held = null
    },
  }
}

export function promiseWithAnswer<Value>() {
  let resolve: (value: Value) => void = () => {}
  // The executor runs at once, so resolve is already the real one when the function returns.
  const promise = new Promise<Value>((settle) => {
    resolve = settle
  })
  return { promise, resolve }
}
