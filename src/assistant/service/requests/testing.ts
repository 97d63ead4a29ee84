import { vi } from "vitest"
import { useAuthStore } from "@/core/session"

/** A token as the service issues it, valid for so many seconds. */
export function accessToken(name: string, validForSeconds = 3600): string {
  const exp = Math.floor(Date.now() / 1000) + validForSeconds
  return `header-of-token.${btoa(JSON.stringify({ exp, name }))}.signature`
}

export function signInAs(id: string, token = accessToken(id)): void {
  useAuthStore.getState().setAuth({ id, tenant_id: "t" }, token, "refresh-token")
}

/** An event stream in pieces of a few bytes; `end` decides what comes after the last event. */
export function streamed(events: object[], end: "closes" | "breaks" | "stays" = "closes") {
  const text = events.map((event) => `data: ${JSON.stringify(event)}\n\n`).join("")
  const bytes = new TextEncoder().encode(text)
  return (signal?: AbortSignal | null) => {
    let at = 0
    const body = new ReadableStream<Uint8Array>({
      start(controller) {
        signal?.addEventListener("abort", () =>
          controller.error(new DOMException("Aborted", "AbortError")),
        )
      },
      pull(controller) {
        if (at < bytes.length) {
          controller.enqueue(bytes.slice(at, at + 7))
          at += 7
        } else if (end === "closes") controller.close()
        else if (end === "breaks") controller.error(new TypeError("network error"))
        else return new Promise(() => {})
      },
    })
    return new Response(body, { status: 200 })
  }
}

type Answer = ReturnType<typeof streamed> | Response | Error

/** Replaces the network below the streamed requests; each takes the next answer. */
export function answerStreams(...answers: Answer[]) {
  const sent: { url: string; body: Record<string, unknown>; token?: string }[] = []
  vi.stubGlobal("fetch", async (url: string, options: RequestInit) => {
    const headers = options.headers as Record<string, string>
    sent.push({
      url,
      body: JSON.parse(String(options.body ?? "{}")),
      token: headers.Authorization?.replace("Bearer ", ""),
    })
    const answer = answers.shift() ?? new Error("no answer prepared")
    if (answer instanceof Error) throw answer
    return typeof answer === "function" ? answer(options.signal) : answer
  })
  return sent
}
