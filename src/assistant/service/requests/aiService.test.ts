import { afterEach, describe, expect, it, vi } from "vitest"
import { answerRequests } from "@/core/http/testing"
import { useAuthStore } from "@/core/session"
import { usableAccessToken } from "./accessToken"
import { askAi } from "./aiClient"
import { parseSseLine, readSseStream } from "./model/eventStream"
import { toChatMessages } from "./model/messages"
import { classifyCloudStatus, resolveHttpErrorText } from "./model/outcome"
import { fetchWithRetry } from "./streamedRequest"
import { accessToken, answerStreams, signInAs, streamed } from "./testing"

afterEach(() => vi.useRealTimers())

describe("the event stream", () => {
  it("puts lines and characters together again, wherever they were cut", async () => {
    const events: unknown[] = []
    const said = [{ event: "message.delta", content: "CO₂ 🌱 ñandú" }, { event: "end" }]
    await readSseStream(streamed(said)().body!, (event) => events.push(event))
    expect(events).toEqual(said)
  })

  it.each(["event: x", ": comment", "data:{}", "data: [DONE]", "data:   ", "data: {broken"])(
    "passes over %s",
    (line) => expect(parseSseLine(line)).toBeUndefined(),
  )
})

describe("a failed request", () => {
  it("is repeated after growing pauses only when the service refused it before the work", async () => {
    vi.useFakeTimers()
    const attempts = async (...statuses: number[]) => {
      const sent = answerStreams(...statuses.map((status) => new Response("", { status })))
      const answer = fetchWithRetry("/x", { headers: {} })
      await vi.advanceTimersByTimeAsync(1000 + 2000)
      return [sent.length, (await answer).status]
    }
    expect(await attempts(503, 200)).toEqual([2, 200])
    expect(await attempts(503, 503, 503, 200)).toEqual([3, 503])
    for (const status of [401, 408, 429, 500, 502, 504])
      expect(await attempts(status)).toEqual([1, status])
  })

  it("is told by the most helpful text there is", async () => {
    const textOf = (body: string, texts = {}) =>
      resolveHttpErrorText(new Response(body, { status: 500 }), texts)
    expect(await textOf("{}", { 500: "Ours" })).toBe("Ours")
    expect(await textOf('{"detail":"Theirs"}')).toBe("Theirs")
    expect(await textOf('{"detail":{"message":"Inner"}}')).toBe("Inner")
    expect(await textOf('{"detail":{"code":"x"}}')).toBe("Error 500")
    expect(await textOf("")).toBe("Error 500")
    expect(await textOf("Bad gateway")).toBe("Bad gateway")
  })

  it("is final for what the service refuses, but not for what it couldn't do in time", () => {
    const kinds = [408, 404, 429, 500].map((status) => classifyCloudStatus(status).kind)
    const [transient, final] = ["TRANSIENT_FAILURE", "DEFINITIVE_REJECTION"]
    expect(kinds).toEqual([transient, final, final, transient])
  })
})

it("keeps only what was said of a stored conversation, oldest first", () => {
  const at = (role: string, content_text: string, created_at: string) => ({
    role,
    content_text,
    created_at,
  })
  expect(
    toChatMessages([
      at("assistant", "Hi", "2026-01-02"),
      at("tool", "{}", "2026-01-01"),
      at("assistant", "", "2026-01-01"),
      at("user", "Hello", "2026-01-01"),
      null,
      { role: "assistant", content_text: { text: "?" }, created_at: "2026-01-03" },
    ]),
  ).toEqual([
    { role: "user", content: "Hello" },
    { role: "assistant", content: "Hi", provider: "cloud" },
  ])
})

describe("the token", () => {
  it("is renewed before it is sent when it has expired", async () => {
    const fresh = accessToken("fresh")
    const sent = answerRequests(() => ({ data: { access_token: fresh } }))
    signInAs("u", accessToken("valid"))
    expect(await usableAccessToken()).toBe(useAuthStore.getState().token)
    expect(sent).toEqual([])
    signInAs("u", accessToken("old", -10))
    expect(await usableAccessToken()).toBe(fresh)
  })

  it("stays, with its session, when it can't be renewed", async () => {
    answerRequests(() => ({ status: 401 }))
    const old = accessToken("old", -10)
    signInAs("u", old)
    expect(await usableAccessToken()).toBe(old)
    expect(useAuthStore.getState().isAuthenticated).toBe(true)
  })
})

it("takes no web page or bare text for the service's answer, but an empty one", async () => {
  signInAs("u")
  const answers = ["<h1>Welcome to our hotel</h1>", "Please sign in", ""]
  answerRequests(() => ({ data: answers.shift() }))
  await expect(askAi("POST", "/scheduled-actions/a/confirm")).rejects.toThrow("Connection error")
  await expect(askAi("POST", "/scheduled-actions/a/confirm")).rejects.toThrow("Connection error")
  await expect(askAi("DELETE", "/auto-tasks/t")).resolves.toBe("")
})
