/*
 * Keeps one conversation in a store and runs its exchanges with the service. A question first puts
 * the streaming flag into the store, then waits for a token, then posts and follows the event
 * stream, whose events pass through one reducer. Two guards keep late work off the screen: a
 * counter raised by each service question, load and reset, and the abort controller of the current
 * stream. Answers of the on-device model enter the same store through the local methods, without a
 * request from here.
 */
import { createStore, type StoreApi } from "zustand"
import { buildCurrentUserContext, type ChatMode } from "@/assistant/context/screen"
import type { SealedEnvelope } from "@/assistant/conversation/receipts"
import {
  aiUrl,
  CloudHttpError,
  type CloudTurnResult,
  classifyCloudStatus,
  fetchWithRetry,
  loadConversationMessages,
  readSseStream,
  resolveHttpErrorText,
  usableAccessToken,
} from "@/assistant/service/requests"
import { pathSegment } from "@/core/http"
import { i18n } from "@/i18n"
import { type ChatStreamEvent, readChatEvent } from "./model/chatEvent"
import {
  type ChatState,
  initialChatState,
  reduceChatEvent,
  withAnswerText,
  withoutTrailing,
} from "./model/chatState"
import { textInFrames } from "./textInFrames"

const NOT_SIGNED_IN: CloudTurnResult = { kind: "DEFINITIVE_REJECTION", status: 401 }
const FAILED: CloudTurnResult = { kind: "TRANSIENT_FAILURE" }
/**
 * Goes into the state before ask is called: ask gives up if it finds isStreaming false once the
 * token is there.
 */
const ASKING = {
  isStreaming: true,
  isLoading: false,
  unreadId: null,
  error: null,
  errorCode: null,
  activeTool: null,
}
const AT_REST = { isStreaming: false, activeTool: null }

/**
 * A function, like the two below, so that the text is in the language chosen at the time of the
 * failure.
 */
const networkText = () => i18n.t("ai_chat.stream_err_network")
const sendTexts = () => ({
  401: i18n.t("ai_chat.stream_err_session_expired"),
  503: i18n.t("ai_chat.stream_err_service_unavailable"),
})
const regenerateTexts = () => ({
  ...sendTexts(),
  404: i18n.t("ai_chat.stream_err_not_found"),
  422: i18n.t("ai_chat.stream_err_no_response"),
})

interface StreamRequest {
  path: string
  body?: object
  texts: Partial<Record<number, string>>
}

/** One conversation: what is on screen, and the exchange with the service that changes it. */
export interface AiChat {
  store: StoreApi<ChatState>
  sendApproved(
    request: SealedEnvelope,
    appendUser?: boolean,
    retryRequestId?: string,
  ): Promise<CloudTurnResult>
  /** Without a receipt. */
  send(message: string, mode: ChatMode): Promise<void>
  retry(message: string, mode: ChatMode): Promise<void>
  regenerate(conversationId: string, messageId: string): Promise<void>
  loadConversation(conversationId: string): Promise<void>
  stop(): void
  reset(): void
  removeLastUser(): void
  dismissError(): void
  beginLocal(message: string): void
  appendLocalDelta(text: string): void
  completeLocal(): void
  failLocal(error: string, code?: string): void
  applyExternalEvent(event: ChatStreamEvent): void
  getErrorCode(): string | null
  getConversationId(): string | null
  getRequestId(): string | null
  getUsedCloudTools(): string[]
}

export function createAiChat(): AiChat {
  const store = createStore<ChatState>(() => initialChatState)
  const { getState: now, setState: change } = store
  let stream: AbortController | null = null
  // A ticket number: whoever waits remembers its own and gives up if the number has moved on
  // meanwhile.
  let loads = 0
  // These live beside the store and are read through the getters, so a change to them alone
  // notifies no subscriber.
  let requestId: string | null = null
  let errorCode: string | null = null
  const usedCloudTools = new Set<string>()

  // The members outside the store are set first, so a subscriber that calls a getter during the
  // change finds them up to date.
  function applyExternalEvent(event: ChatStreamEvent) {
    if (event.event === "message.started") requestId = event.request_id
    if (event.event === "message.error") errorCode = event.code ?? null
    if (event.event === "tool.intent") usedCloudTools.add(event.name)
    // The reducer returns a whole state, so it replaces the old one instead of being merged into
    // it.
    change((state) => reduceChatEvent(state, event, i18n.t), true)
  }

  function endStream() {
    stream?.abort()
    stream = null
  }

  // Posts one request and feeds its events to the store. It returns the completed or error event,
  // or undefined if the stream closed without one, and throws when the service refuses or the
  // connection breaks.
  async function exchange(signal: AbortSignal, token: string, request: StreamRequest) {
    const { path, body, texts } = request
    const headers = {
      Authorization: `Bearer ${token}`,
      ...(body ? { "Content-Type": "application/json" } : {}),
    }
    const options = { method: "POST", headers, signal, body: body && JSON.stringify(body) }
    const answer = await fetchWithRetry(aiUrl(path), options)
    if (!answer.ok) {
      throw new CloudHttpError(answer.status, await resolveHttpErrorText(answer, texts))
    }
    if (!answer.body) throw new Error("No response body")

    let ending: ChatStreamEvent | undefined
    const text = textInFrames((content) => {
      // Gathered text can come due after an abort, so the signal is checked here as well as on
      // arrival.
      if (!signal.aborted) applyExternalEvent({ event: "message.delta", content })
    })
    const reading = readSseStream(answer.body, (said) => {
      const event = readChatEvent(said)
      if (!event || signal.aborted) return
      if (event.event === "message.delta") return text.add(event.content)
      // Text still held back belongs before this event; without the flush, a tool or an ending
      // could overtake the words that came first.
      text.flush()
      if (event.event === "message.completed" || event.event === "message.error") ending = event
      applyExternalEvent(event)
    })
    // Also runs when reading breaks, so the last words received aren't lost with the connection.
    await reading.finally(text.flush)
    return ending
  }

  /** Asks and follows the answer; only the latest question may still change what is on screen. */
  async function follow(token: string, request: StreamRequest): Promise<CloudTurnResult> {
    endStream()
    const own = new AbortController()
    stream = own
    // A question that was stopped or replaced is no longer the current stream, so its failure
    // leaves the newer state alone.
    const fail = (error: string) => {
      if (stream === own) change({ ...AT_REST, error, errorCode: null })
    }
    try {
      const ending = await exchange(own.signal, token, request)
      if (ending?.event === "message.completed") {
        const finishReason = ending.finish_reason
        if (finishReason !== "cancelled") return { kind: "COMPLETED", finishReason }
        fail(i18n.t("ai_chat.local_ai.error.generic"))
        return { ...FAILED, finishReason }
      }
      // An error event has already brought its own text through the reducer; a missing ending
      // still needs one.
      if (!ending) fail(networkText())
      return FAILED
    } catch (error) {
      // An abort comes from stop, reset, a load or a newer question, so it is no network error to
      // show.
      if (own.signal.aborted) return FAILED
      errorCode = null
      if (!(error instanceof CloudHttpError)) {
        fail(networkText())
        return FAILED
      }
      fail(error.message || networkText())
      return classifyCloudStatus(error.status)
    }
  }

  async function ask(request: StreamRequest): Promise<CloudTurnResult> {
    // A question asked now must not be covered by a conversation that arrives later.
    loads += 1
    const asked = loads
    errorCode = null
    requestId = null
    const token = await usableAccessToken()
    // Both checks are needed: a newer question, load or reset raises the counter, while stop
    // leaves it alone and just clears isStreaming.
    if (asked !== loads || !now().isStreaming) return FAILED
    if (token) return follow(token, request)
    change({ ...AT_REST, error: i18n.t("ai_chat.stream_err_unauth") })
    return NOT_SIGNED_IN
  }

  const appendUser = (content: string) =>
    change(({ messages }) => ({ ...ASKING, messages: [...messages, { role: "user", content }] }))

  async function send(message: string, mode: ChatMode) {
    appendUser(message)
    const body = {
      conversation_id: now().conversationId,
      mode,
      message,
      locale: i18n.language,
      user_context: buildCurrentUserContext() ?? undefined,
    }
    await ask({ path: "/chat/message", body, texts: sendTexts() })
  }

  function removeLastUser() {
    change(({ messages }) => ({ messages: withoutTrailing(messages, "user") }))
  }

  return {
    store,
    applyExternalEvent,
    removeLastUser,
    send,
    // Sends the sealed envelope as it is, with its digest under the service's name for it. With
    // append false the question is already on screen, so an empty cloud answer is put there
    // instead to receive the text.
    sendApproved({ requestDigest, ...envelope }, append = true, retryRequestId) {
      // The getter reports the tools of one approved question, so those of an earlier one are
      // cleared first.
      usedCloudTools.clear()
      if (append) appendUser(envelope.message)
      else {
        change(({ messages }) => {
          const last = messages.at(-1)
          // An empty cloud answer left by an earlier try is used again, so repeated tries don't
          // pile up empty bubbles.
          const isThere = last?.role === "assistant" && last.provider === "cloud" && !last.content
          return { ...ASKING, messages: isThere ? messages : [...messages, EMPTY_CLOUD_ANSWER] }
        })
      }
      const retry = retryRequestId ? { retry_request_id: retryRequestId } : {}
      const body = { ...envelope, request_digest: requestDigest, ...retry }
      return ask({ path: "/chat/message", body, texts: sendTexts() })
    },
    retry(message, mode) {
      removeLastUser()
      return send(message, mode)
    },
    async regenerate(conversationId, messageId) {
      const path = `/chat/conversation/${pathSegment(conversationId)}/message/${pathSegment(messageId)}/regenerate`
      change(({ messages }) => ({
        messages: withoutTrailing(messages, "assistant"),
        isStreaming: true,
        error: null,
        activeTool: null,
      }))
      // There is no body, so no content type is sent either; the path alone names the message.
      await ask({ path, texts: regenerateTexts() })
    },
    async loadConversation(conversationId) {
      // Raised before anything is awaited, so a question still waiting for its token gives up, and
      // an earlier load that arrives later is ignored.
      loads += 1
      const own = loads
      endStream()
      change({ ...AT_REST, isLoading: true, unreadId: null, error: null, errorCode: null })
      try {
        const messages = await loadConversationMessages(conversationId)
        if (own !== loads) return
        // Places counted in the old messages mean nothing in the new ones, so the proposals move
        // to the end: with four loaded messages each gets after 4.
        change(({ scheduleProposals }) => ({
          messages,
          conversationId,
          isLoading: false,
          scheduleProposals: scheduleProposals.map((one) => ({ ...one, after: messages.length })),
        }))
      } catch {
        // The messages on screen and their conversation stay together.
        if (own === loads) {
          change({ isLoading: false, unreadId: conversationId, error: networkText() })
        }
      }
    },
    // What has been written so far stays on screen; the exchange ends without an error.
    stop() {
      endStream()
      change(AT_REST)
    },
    // Raising the counter also drops a load under way, which aborting the stream wouldn't do.
    reset() {
      loads += 1
      endStream()
      requestId = null
      errorCode = null
      change(initialChatState, true)
    },
    dismissError: () => change({ unreadId: null, error: null, errorCode: null }),
    // Adds question and empty answer in one change, so the deltas that follow have an answer to go
    // into.
    beginLocal: (content) =>
      change(({ messages }) => ({
        ...ASKING,
        messages: [
          ...messages,
          { role: "user", content },
          { role: "assistant", content: "", provider: "local" },
        ],
      })),
    appendLocalDelta: (text) =>
      change(({ messages }) => ({ messages: withAnswerText(messages, text) })),
    completeLocal: () => change({ ...AT_REST, error: null, errorCode: null }),
    failLocal: (error, code) => change({ ...AT_REST, error, errorCode: code ?? null }),
    getErrorCode: () => errorCode,
    getConversationId: () => now().conversationId,
    getRequestId: () => requestId,
    getUsedCloudTools: () => [...usedCloudTools],
  }
}

/**
 * Stands below its use, which works because it is read when a question is sent, after the module
 * has been evaluated.
 */
const EMPTY_CLOUD_ANSWER = { role: "assistant", content: "", provider: "cloud" } as const
