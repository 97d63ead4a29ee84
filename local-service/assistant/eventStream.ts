import type { Context } from "hono"
import { stream } from "hono/streaming"
import type { SessionEnv } from "../session"

const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))

/**
 * Sends events the way networks deliver them: cut in the middle of lines and characters. The names
 * of events stand inside their JSON.
 */
export function eventStream(
  c: Context<SessionEnv>,
  tell: (say: (event: object) => Promise<void>, gone: AbortSignal) => Promise<void>,
) {
  c.header("Content-Type", "text/event-stream")
  c.header("Cache-Control", "no-cache")
  return stream(c, async (out) => {
    const gone = new AbortController()
    out.onAbort(() => gone.abort())
    // The answer's head leaves with its first bytes.
    await out.write(": listening\n\n")
    await tell(async (event) => {
      const bytes = new TextEncoder().encode(`data: ${JSON.stringify(event)}\n\n`)
      for (let at = 0; at < bytes.length && !gone.signal.aborted; at += 41) {
        await out.write(bytes.slice(at, at + 41))
        await pause(2)
      }
    }, gone.signal)
  })
}
