import type { CallDevice } from "../deviceOverHttp"
import type { Reply } from "./reply"

// Long enough to read what the app says before it goes.
const RESTART_AFTER_MS = 700

/** The bridge's `lan` channel: what the shell does by itself it does here, in windows of its own. */
export function createDesktopLan(device: CallDevice, restart: () => void) {
  const listeners = new Set<(event: unknown) => void>()
  let isListening = false
  const started = device("lan", "appStarted")

  async function listen(): Promise<void> {
    isListening = true
    await started
    while (listeners.size > 0) {
      const events = (await device("lan", "nextEvents")) as object[]
      for (const event of events) for (const listener of listeners) listener(event)
    }
    isListening = false
  }

  const ask = async (operation: string, args?: unknown) =>
    (await device("lan", "call", operation, args)) as Reply

  async function confirmed(question: string): Promise<Reply> {
    return window.confirm(question) ? ask("confirm") : { ok: true, value: { confirmed: false } }
  }

  async function restarting(operation: string, args: unknown): Promise<Reply> {
    const reply = await ask(operation, args)
    if (reply.ok || reply.code === "APPLY_FAILED") setTimeout(restart, RESTART_AFTER_MS)
    return reply
  }

  async function readBytes(args: unknown): Promise<Reply> {
    const reply = await ask("readIncoming", args)
    if (!reply.ok) return reply
    const { data } = reply.value as { data: string }
    const bytes = Uint8Array.from(atob(data), (char) => char.charCodeAt(0))
    return { ok: true, value: { data: bytes } }
  }

  return {
    async call(operation: string, args?: unknown): Promise<Reply> {
      await started
      switch (operation) {
        case "confirmApply":
          return confirmed("Apply the copy from the phone and restart?")
        case "confirmUndo":
          return confirmed("Go back to the areas before the last copy and restart?")
        case "apply":
        case "undo":
          return restarting(operation, args)
        case "readIncoming":
          return readBytes(args)
        default:
          return ask(operation, args)
      }
    },
    onEvent(listener: (event: unknown) => void) {
      listeners.add(listener)
      if (!isListening) listen().catch(() => undefined)
      return () => listeners.delete(listener)
    },
  }
}
