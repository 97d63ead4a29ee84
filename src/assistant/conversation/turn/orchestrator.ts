/*
 * Runs a turn from question to answer, on the device or through the service. A cloud question is
 * prepared as a receipt, waits for confirmation and is then dispatched; a local one goes straight
 * to the model and may be escalated later. Progress is published in one store, which the voice
 * access shares. Since most steps wait for something, each turn holds a number and compares it
 * with `latest` after waiting, before it writes anything.
 */
import { createStore, type StoreApi } from "zustand"
import type { ProviderMode } from "@/assistant/conversation/provider"
import {
  type PreparedCloudRequest,
  prepareCloudRequest,
  rebindCloudRequest,
  summarizePosterior,
} from "@/assistant/conversation/receipts"
import type { LocalTurnOutcome } from "@/assistant/onDevice/turn"
import { makeAiRequestId, withAiWorkLease } from "@/assistant/onDevice/workLease"
import type { CloudTurnResult } from "@/assistant/service/requests"
import { isCloudAllowed, type TurnOptions } from "./options"
import { INITIAL_TURN_SNAPSHOT, type ResponseRoute, type TurnSnapshot } from "./snapshot"
import { createVoiceAccess, promiseWithAnswer, type VoiceAccess } from "./voiceAccess"

export interface TurnOrchestrator extends VoiceAccess {
  store: StoreApi<TurnSnapshot>
  /**
   * Follows the present setting, whereas `getResponseRoute` tells which way the latest dispatch
   * went.
   */
  readonly route: { kind: "CLOUD" | "LOCAL"; mode: ProviderMode }
  /** True when an answer was written. */
  send(text: string): Promise<boolean>
  /** Asks the service what the on-device model has answered. */
  escalate(): Promise<void>
  /**
   * True means that the receipt was accepted; how the answer ended is told by the `send` that was
   * waiting for it.
   */
  confirmReceipt(): Promise<boolean>
  cancelReceipt(): void
  /** Repeats the question that the service refused for want of consent. */
  retryCloudAfterConsent(): Promise<void>
  hasConsentRetry(): boolean
  canRetryCloudAfterConsent(): boolean
  cancelLocal(): void
  reset(): void
  getResponseRoute(): ResponseRoute
}

/**
 * Keeps the id of the refused request, which is passed along when the question is repeated.
 */
interface ConsentRetry {
  request: PreparedCloudRequest
  requestId: string
}

const FAILED: CloudTurnResult = { kind: "TRANSIENT_FAILURE" }
const CLOUD_FAILED = {
  state: "CLOUD_ERROR_RECOVERABLE",
  receipt: null,
  responseRoute: "cloud",
} as const
const HISTORY_LENGTH = 20

/** Decides who answers, and lets nothing reach the service that the grower hasn't confirmed. */
export function createTurnOrchestrator(options: () => TurnOptions): TurnOrchestrator {
  const store = createStore<TurnSnapshot>(() => INITIAL_TURN_SNAPSHOT)
  const { getState: snapshot, setState: change } = store
  const cloudAllowed = () => isCloudAllowed(options())

  // Each receipt, answer and reset takes the next number; whoever finds a newer one keeps silent.
  let latest = 0
  /** The number of the receipt that is being opened or answered. */
  let opening: number | null = null
  // Links the open receipt to the call that waits for it: `answer` resumes that call, and the
  // version is the context's JSON from the time of preparation.
  let waiting: {
    contextVersion: string
    answer: (request: PreparedCloudRequest | null) => void
  } | null = null
  // What `escalate` will ask the service.
  let lastLocalInput = ""
  let localRun: AbortController | null = null
  /** Lasts as long as the device's model writes, which it does for a moment after it was stopped. */
  let writing: Promise<unknown> | null = null
  let consentRetry: ConsentRetry | null = null

  const voice = createVoiceAccess({
    options,
    snapshot,
    change,
    isOpeningReceipt: () => opening !== null,
  })
  // Preparing takes time, and the state isn't RECEIPT_PENDING until it is done; `opening` covers
  // that gap.
  const isAskingLeave = () => opening !== null || snapshot().state === "RECEIPT_PENDING"
  const contextVersion = () => JSON.stringify(options().getContext())

  // Resolves with the request once it is confirmed, and with null when it is refused, cancelled or
  // outdated.
  async function openReceipt(text: string): Promise<PreparedCloudRequest | null> {
    if (isAskingLeave()) return null
    if (!cloudAllowed()) {
      change({ state: "CLOUD_ERROR_RECOVERABLE", receipt: null })
      return null
    }
    latest += 1
    const own = latest
    opening = own
    try {
      const { conversationId, chatMode: mode, locale, providerMode, getContext } = options()
      const context = getContext()
      const version = JSON.stringify(context)
      const request = await prepareCloudRequest({
        ...context,
        message: text,
        conversationId: context.conversationId ?? conversationId,
        mode,
        locale,
        providerMode,
      })
      // A cancellation or reset came during the preparation and has already set the state, so
      // nothing is written here.
      if (own !== latest) return null
      // The prepared request describes a context that no longer holds, so it isn't even shown.
      if (contextVersion() !== version) {
        change({ state: "CANCELLED", receipt: null })
        return null
      }
      const { promise, resolve } = promiseWithAnswer<PreparedCloudRequest | null>()
      waiting = { contextVersion: version, answer: resolve }
      change({
        state: "RECEIPT_PENDING",
        receipt: { request, view: request.view },
        posterior: null,
      })
      return await promise
    } finally {
      // If receipt 1 was cancelled and receipt 3 is already opening, the late end of 1 must leave
      // 3 alone.
      if (opening === own) opening = null
    }
  }

  function closeReceipt(request: PreparedCloudRequest | null) {
    opening = null
    waiting?.answer(request)
    waiting = null
  }

  // Where the on-device model may also run, the request goes out under the shared work lease. If
  // that yields no answer, the chat shows the code and the turn counts as failed.
  async function sendWithLease(send: () => Promise<CloudTurnResult>): Promise<CloudTurnResult> {
    if (options().providerMode !== "LOCAL_THEN_CLOUD") return send()
    const owner = "d8-cloud-turn"
    const lease = { type: "chat", owner, requestId: makeAiRequestId(owner) }
    const answer = await withAiWorkLease(lease, { allowed: true }, send)
    if (answer.ok) return answer.value
    options().chat.failLocal(answer.code, answer.code)
    return FAILED
  }

  async function dispatchCloud(
    request: PreparedCloudRequest,
    appendUser: boolean,
    retryRequestId?: string,
  ): Promise<CloudTurnResult> {
    // Taken before anything is awaited: `retryCloudAfterConsent` reads `latest` right after the
    // call and relies on finding this number.
    latest += 1
    const own = latest
    if (!cloudAllowed()) {
      change({ ...CLOUD_FAILED, posterior: null })
      return FAILED
    }
    change({
      state: "CLOUD_DISPATCHING",
      receipt: null,
      posterior: null,
      responseRoute: "cloud",
    })
    const { chat } = options()
    // Checked once more, because getting the lease may take time in which the cloud route was
    // closed.
    const result = await sendWithLease(async () =>
      cloudAllowed() ? chat.sendApproved(request.request, appendUser, retryRequestId) : FAILED,
    )
    // A newer turn owns the snapshot now. Even a completed answer is reported as failed to the
    // caller that waited for it.
    if (own !== latest) return FAILED

    const completed = result.kind === "COMPLETED"
    if (completed) consentRetry = null
    else if (chat.getErrorCode() === "ai_consent_required") {
      // Binding the request waits too, so the number is compared a second time before the retry is
      // kept.
      const retry = await retryOf(request)
      if (own !== latest) return FAILED
      consentRetry = retry
    }
    const tools = chat.getUsedCloudTools()
    const { tab, entity, period } = request.view
    // A failed answer still gets a summary if tools were used, since data was read by then.
    change({
      state: completed ? "COMPLETED_CLOUD" : "CLOUD_ERROR_RECOVERABLE",
      posterior:
        completed || tools.length > 0
          ? summarizePosterior({
              tab,
              entities: entity ? [entity] : [],
              period,
              tools,
              provider: "cloud",
            })
          : null,
      responseRoute: "cloud",
    })
    return result
  }

  /** The service may have opened a conversation before it asked for consent. */
  async function retryOf(request: PreparedCloudRequest): Promise<ConsentRetry | null> {
    const { chat } = options()
    const [conversationId, requestId] = [chat.getConversationId(), chat.getRequestId()]
    const bound =
      conversationId && !request.request.conversation_id
        ? await rebindCloudRequest(request, conversationId)
        : request
    // Without both a request id and a conversation there is nothing to take up again, so no retry
    // is offered.
    return requestId && bound.request.conversation_id ? { request: bound, requestId } : null
  }

  async function dispatchLocal(text: string): Promise<boolean> {
    // Waits only for a run that was stopped or forgotten by a reset. One still in progress is
    // refused by the state check below.
    if (writing && (!localRun || localRun.signal.aborted)) {
      const asked = latest
      change({ isWaiting: true })
      await writing
      change({ isWaiting: false })
      // If two questions waited, the first to go on takes a new number and the second gives up
      // here.
      if (asked !== latest) return false
    }
    if (["LOCAL_DISPATCHING", "CLOUD_DISPATCHING"].includes(snapshot().state)) return false
    latest += 1
    const own = latest
    const run = new AbortController()
    localRun = run
    lastLocalInput = text
    change({
      state: "LOCAL_DISPATCHING",
      receipt: null,
      posterior: null,
      responseRoute: "local",
    })
    const { chat, chatMode, getLocalHistory, localTurn } = options()
    const history = getLocalHistory().slice(-HISTORY_LENGTH)
    chat.beginLocal(text)
    const onDelta = (delta: string) => {
      // The model may still hand on text after it was stopped or replaced; that text must not land
      // in the chat.
      if (own === latest && !run.signal.aborted) chat.appendLocalDelta(delta)
    }
    // A rejection becomes an outcome, so `writing` never rejects and a question waiting for it can
    // go on.
    const answering = localTurn(text, onDelta, run.signal, history, chatMode).catch(
      (error: unknown): LocalTurnOutcome => ({
        ok: false,
        code: (error instanceof Error && error.message) || "LOCAL_TURN_FAILED",
      }),
    )
    writing = answering
    const outcome = await answering
    if (writing === answering) writing = null
    if (own !== latest) return true
    localRun = null
    // A stopped run counts as cancelled even if the model reports success.
    finishLocal(run.signal.aborted ? { ok: false, code: "CANCELLED" } : outcome)
    return true
  }

  function finishLocal(outcome: LocalTurnOutcome) {
    const { chat, getContext } = options()
    if (outcome.ok) {
      const { tab, entity, period } = getContext()
      const entities = entity ? [entity] : []
      chat.completeLocal()
      change({
        state: "COMPLETED_LOCAL",
        posterior: summarizePosterior({ tab, entities, period, tools: [], provider: "local" }),
      })
    } else if (outcome.code === "CANCELLED") {
      // Stopping is no error: the chat is completed, not failed, but there is no summary.
      chat.completeLocal()
      change({ state: "CANCELLED", posterior: null })
    } else {
      chat.failLocal(outcome.code, outcome.code)
      change({ state: "LOCAL_ERROR_RECOVERABLE", posterior: null })
    }
  }

  return {
    ...voice.access,
    store,
    get route() {
      const mode = options().providerMode
      return { kind: mode === "EXTERNAL_ONLY" ? "CLOUD" : "LOCAL", mode } as const
    },
    async send(text) {
      if (voice.isPending() || isAskingLeave()) return false
      // LOCAL_THEN_CLOUD starts on the device as well; the service comes in through `escalate`.
      if (options().providerMode !== "EXTERNAL_ONLY") return dispatchLocal(text)
      const request = await openReceipt(text)
      return request !== null && (await dispatchCloud(request, true)).kind === "COMPLETED"
    },
    async escalate() {
      const mayEscalate =
        options().providerMode === "LOCAL_THEN_CLOUD" && snapshot().state === "COMPLETED_LOCAL"
      if (!mayEscalate || !lastLocalInput) return
      const request = await openReceipt(lastLocalInput)
      // False, because the question was already given to the chat when the local turn began.
      if (request) await dispatchCloud(request, false)
    },
    async confirmReceipt() {
      const { receipt, state } = snapshot()
      if (!receipt || state !== "RECEIPT_PENDING") return false
      // The confirmation holds for what was shown. Another context or a closed cloud route since
      // then cancels it, and the waiting call gets null.
      if (waiting?.contextVersion !== contextVersion() || !cloudAllowed()) {
        closeReceipt(null)
        change({ state: "CANCELLED", receipt: null })
        return false
      }
      // The state changes before the waiting call resumes, so a second confirmation in between
      // finds no receipt and returns false.
      change({
        state: "CLOUD_DISPATCHING",
        receipt: null,
        posterior: null,
        responseRoute: "cloud",
      })
      closeReceipt(receipt.request)
      return true
    },
    cancelReceipt() {
      if (!isAskingLeave()) return
      // Makes a preparation that is still running outdated, so it can't open its receipt
      // afterwards.
      latest += 1
      closeReceipt(null)
      change({ state: "CANCELLED", receipt: null })
    },
    async retryCloudAfterConsent() {
      const retry = consentRetry
      if (!retry || isAskingLeave()) return
      if (!cloudAllowed()) return change(CLOUD_FAILED)
      // Taken out while it runs, so it can't be started twice.
      consentRetry = null
      const running = dispatchCloud(retry.request, false, retry.requestId)
      const own = latest
      const { kind } = await running
      if (own !== latest || kind !== "TRANSIENT_FAILURE") return
      // A retry that `dispatchCloud` has just stored is newer and stays; otherwise the old one is
      // offered again.
      consentRetry ??= retry
      change(CLOUD_FAILED)
    },
    hasConsentRetry: () => consentRetry !== null,
    canRetryCloudAfterConsent: () => consentRetry !== null && cloudAllowed(),
    cancelLocal: () => localRun?.abort(),
    // The new number comes first and silences whatever still runs. `writing` is deliberately left:
    // the stopped model may go on for a moment, and the next local question has to wait for it.
    reset() {
      latest += 1
      localRun?.abort()
      localRun = null
      closeReceipt(null)
      voice.forget()
      lastLocalInput = ""
      consentRetry = null
      change(INITIAL_TURN_SNAPSHOT)
    },
    getResponseRoute: () => snapshot().responseRoute,
  }
}
