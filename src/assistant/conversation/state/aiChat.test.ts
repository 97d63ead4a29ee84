/*
 * Drives a chat against scripted event streams and JSON replies, and checks both the result a call
 * returns and the state it leaves behind. The last cases do without the network: raw events are
 * read and folded through the reducer, so parsing and state rules are tested together. A user is
 * signed in before each test.
 */
import { beforeEach, describe, expect, it, vi } from "vitest"
import type { SealedEnvelope } from "@/assistant/conversation/receipts"
import {
  accessToken,
  answerStreams,
  signInAs,
  streamed,
} from "@/assistant/service/requests/testing"
import { answerRequests } from "@/core/http/testing"
import { useAuthStore } from "@/core/session"
import { i18n } from "@/i18n"
import { createAiChat } from "./aiChat"
import { readChatEvent } from "./model/chatEvent"
import { initialChatState, reduceChatEvent } from "./model/chatState"

const started = { event: "message.started", conversation_id: "c1", request_id: "r1" }
const delta = (content: string) => ({ event: "message.delta", content })
const completed = { event: "message.completed", finish_reason: "stop" }
const proposed = {
  event: "schedule.proposed",
  scheduled_action_id: "a",
  action_type: "toggle_relay",
  device_id: "d",
  payload: { channel: 1, state: "on" },
  status: "pending",
}
const envelope: SealedEnvelope = {
  mode: "ask",
  message: "How warm?",
  locale: "en",
  approved_tools: [],
  requestDigest: "digest",
}
const user = { role: "user", content: "How warm?" }
const answered = (content: string) => ({ role: "assistant", content, provider: "cloud" })

beforeEach(() => signInAs("u"))

describe("a question", () => {
  it("streams its answer in", async () => {
    const sent = answerStreams(streamed([started, delta("25 "), delta("°C"), completed]))
    const chat = createAiChat()
    expect(await chat.sendApproved(envelope)).toEqual({ kind: "COMPLETED", finishReason: "stop" })
    // The digest travels as request_digest, next to the members it was taken over and not as one
    // of them.
    expect(sent[0]?.body).toEqual({
      mode: "ask",
      message: "How warm?",
      locale: "en",
      approved_tools: [],
      request_digest: "digest",
    })
    // The two deltas "25 " and "°C" end up in one answer, and the conversation's id comes from the
    // started event.
    expect(chat.store.getState()).toMatchObject({
      messages: [user, answered("25 °C")],
      conversationId: "c1",
      isStreaming: false,
      error: null,
    })
  })

  // Each row names a way to fail, builds the service's reply and gives the text the grower should
  // see. A stream that closes without a completed or error event counts as a broken connection,
  // even if some text arrived.
  it.each([
    [
      "ends without an ending",
      () => streamed([started, delta("25")]),
      "Connection error. Try again.",
    ],
    ["breaks", () => streamed([started, delta("25")], "breaks"), "Connection error. Try again."],
    ["finds no network", () => new TypeError("Failed to fetch"), "Connection error. Try again."],
    [
      "is cut short by the service",
      () => streamed([delta("25"), { ...completed, finish_reason: "cancelled" }]),
      "Something went wrong with the assistant. Please try again.",
    ],
    ["is refused", () => new Response('{"detail":"Too long"}', { status: 422 }), "Too long"],
    [
      "is a page of something between",
      () => new Response("<html>Forbidden</html>", { status: 403 }),
      "Error 403",
    ],
    ["is failed", () => streamed([{ event: "message.error", message: "Sorry" }]), "Sorry"],
    [
      "is failed without a word",
      () => streamed([{ event: "message.error", message: {}, code: 7 }]),
      "Server error. Try again.",
    ],
  ])("says so when the answer %s, and can be asked again", async (_how, answer, error) => {
    answerStreams(answer(), streamed([delta("26"), completed]))
    const chat = createAiChat()
    // The kind differs from row to row, because a refusal and a broken connection are classified
    // differently; what they share is not being completed.
    expect((await chat.sendApproved(envelope)).kind).not.toBe("COMPLETED")
    expect(chat.store.getState()).toMatchObject({ error, isStreaming: false })
    // Just the first message is compared, since some rows leave part of an answer after it.
    expect(chat.store.getState().messages[0]).toEqual(user)
    // A failure must not block the chat: the second scripted stream answers the same envelope and
    // clears the error.
    expect((await chat.sendApproved(envelope)).kind).toBe("COMPLETED")
    expect(chat.store.getState()).toMatchObject({ error: null })
  })

  it("stays on screen when nobody is signed in any more", async () => {
    useAuthStore.getState().logout()
    // No reply is scripted, because the chat has to stop before it sends a request.
    const sent = answerStreams()
    const chat = createAiChat()
    expect(await chat.sendApproved(envelope)).toEqual({ kind: "DEFINITIVE_REJECTION", status: 401 })
    expect(chat.store.getState().messages).toEqual([user])
    expect(sent).toEqual([])
  })

  it("replaces the one that is being answered, without an error", async () => {
    answerStreams(streamed([delta("first")], "stays"), streamed([delta("second"), completed]))
    const chat = createAiChat()
    // Not awaited, since this stream stays open and its promise settles when the second question
    // aborts it.
    const first = chat.sendApproved(envelope)
    // Waits until the first answer's text is on screen; otherwise the second question could
    // overtake the first before its stream had begun.
    await vi.waitFor(() => expect(chat.store.getState().messages).toHaveLength(2))
    await chat.sendApproved(envelope)
    // The replaced question reports a failure to its caller but writes no error into the state,
    // which by then belongs to the second question.
    expect((await first).kind).toBe("TRANSIENT_FAILURE")
    expect(chat.store.getState()).toMatchObject({ error: null, isStreaming: false })
    expect(chat.store.getState().messages.at(-1)).toEqual(answered("second"))
  })

  it("goes with a renewed token when the old one has expired", async () => {
    const fresh = accessToken("fresh")
    // The stored token is already past its end, so the chat has to fetch another before asking.
    signInAs("u", accessToken("old", -10))
    answerRequests(() => ({ data: { access_token: fresh } }))
    const sent = answerStreams(streamed([completed]))
    await createAiChat().sendApproved(envelope)
    expect(sent[0]?.token).toBe(fresh)
  })
})

describe("a stored conversation", () => {
  const stored = {
    items: [{ role: "user", content_text: "Before", created_at: "2026-01-01" }],
  }

  it("that can't be read leaves messages and conversation as they were", async () => {
    // Fills the chat with conversation c1 first, so that there is something a failed load could
    // wrongly replace.
    answerStreams(streamed([started, delta("25"), completed]))
    answerRequests(() => ({ status: 500 }))
    const chat = createAiChat()
    await chat.sendApproved(envelope)
    await chat.loadConversation("other")
    expect(chat.store.getState()).toMatchObject({
      conversationId: "c1",
      messages: [user, answered("25")],
      isStreaming: false,
      isLoading: false,
      unreadId: "other",
      error: "Connection error. Try again.",
    })
  })

  it("that arrives after a new beginning is dropped", async () => {
    answerRequests(() => ({ data: stored }))
    const chat = createAiChat()
    const loading = chat.loadConversation("other")
    // The load is still under way here, and its reply arrives after the reset has made it
    // outdated.
    chat.reset()
    await loading
    expect(chat.store.getState()).toEqual(initialChatState)
    // The same reply is accepted when nothing comes in between, so the drop above is due to the
    // reset and not to the data.
    await chat.loadConversation("other")
    expect(chat.store.getState()).toMatchObject({
      conversationId: "other",
      messages: [{ content: "Before" }],
    })
  })
})

/**
 * Events that can't be read give null, which becomes an empty list here and so vanishes before the
 * reducer runs.
 */
const follow = (events: unknown[], state = initialChatState) =>
  events
    .flatMap((event) => readChatEvent(event) ?? [])
    .reduce((before, event) => reduceChatEvent(before, event, i18n.t), state)

it("keeps the last hundred messages, and each proposal at its place", () => {
  const messages = Array.from({ length: 100 }, () => ({ role: "user" as const, content: "?" }))
  // The second proposal has the id of the first and adds no entry. It stands after message 100;
  // the delta then makes 101 messages, the oldest is dropped, and the place moves to 99 along with
  // the text around it.
  const state = follow([proposed, proposed, delta("!")], { ...initialChatState, messages })
  expect(state.messages).toHaveLength(100)
  expect(state.scheduleProposals).toMatchObject([{ scheduled_action_id: "a", after: 99 }])

  const failed = { event: "schedule.failed", scheduled_action_id: "a", status: "failed" }
  const told = follow([{ ...failed, error_message: "Stuck" }], state)
  // A later failure without a message keeps the reason that was already told.
  const again = follow([{ ...failed, error_message: null }], told)
  expect(again.scheduleProposals).toMatchObject([{ status: "failed", error_message: "Stuck" }])
})

it("passes over events that can't be read, and goes on", () => {
  const odd = [null, "text", {}, { event: "message.delta" }, delta({} as string), { event: "new" }]
  // The readable events around the odd ones still count: one answer appears, and the tool without
  // a proper name never becomes the active one.
  const state = follow([started, ...odd, { event: "tool.intent", name: {} }, delta("25 °C")])
  expect(state).toMatchObject({ messages: [answered("25 °C")], activeTool: null })
})

it("proposes nothing of which the grower couldn't be told what it is", () => {
  // Each entry spoils one member of a good proposal, and each is enough to have it dropped.
  const odd = [{ device_id: {} }, { payload: "on" }, { action_type: null }, { status: undefined }]
  expect(follow(odd.map((members) => ({ ...proposed, ...members }))).scheduleProposals).toEqual([])
  // An absent payload or an unreadable preview is no reason to drop a proposal; they become an
  // empty object and an empty text.
  const { scheduleProposals } = follow([{ ...proposed, payload: null, preview_text: {} }])
  expect(scheduleProposals).toMatchObject([{ payload: {}, preview_text: "" }])
})
