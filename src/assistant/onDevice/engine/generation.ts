import { localLlamaEngine } from "./engine"
import {
  type GenerateRequest,
  type GenerationMetrics,
  Llama,
  type LlamaEvents,
} from "./llamaPlugin"

export class LlamaGenerationError extends Error {
  override readonly name = "LlamaGenerationError"
  readonly code: string
  readonly requestId: string

  constructor({ code, requestId, message }: LlamaEvents["error"]) {
    super(message || code)
    this.code = code
    this.requestId = requestId
  }
}

type QueuedEvent = {
  [Name in keyof LlamaEvents]: { name: Name; data: LlamaEvents[Name] }
}[keyof LlamaEvents]

async function listen(onEvent: (event: QueuedEvent) => void): Promise<() => void> {
  const added = await Promise.allSettled([
    Llama.addListener("token", (data) => {
      // Anything but text would be written into the answer as "undefined".
      if (typeof data?.text === "string") onEvent({ name: "token", data })
    }),
    Llama.addListener("done", (data) => data && onEvent({ name: "done", data })),
    Llama.addListener("error", (data) => data && onEvent({ name: "error", data })),
  ])
  const stop = () => {
    for (const one of added) {
      if (one.status === "fulfilled") one.value.remove().catch(() => undefined)
    }
  }
  const failed = added.find((one) => one.status === "rejected")
  if (!failed) return stop
  stop()
  throw failed.reason
}

interface GenerationOptions {
  onRequestId?: (requestId: string) => void
  /** Ends the stream at once, with the signal's reason, whether or not the runtime ever answers. */
  abandoned?: AbortSignal
}

/**
 * Gives the answer piece by piece, and its metrics at the end. Whoever stops reading must cancel the
 * generation as well: the runtime goes on by itself.
 */
export async function* streamLocalGeneration(
  request: GenerateRequest,
  { onRequestId, abandoned }: GenerationOptions = {},
): AsyncGenerator<string, GenerationMetrics, void> {
  const queue: QueuedEvent[] = []
  let wake = () => {}
  const abandonment = new Promise<never>((_, reject) => {
    abandoned?.addEventListener("abort", () => reject(abandoned.reason))
  })
  // Whoever waits for it hears of it; with nobody waiting it is no failure.
  abandonment.catch(() => undefined)
  // The first pieces may arrive before the runtime has named the generation.
  const stopListening = await listen((event) => {
    queue.push(event)
    wake()
  })
  try {
    const { requestId } = await Promise.race([localLlamaEngine.generate(request), abandonment])
    onRequestId?.(requestId)
    while (true) {
      const event = queue.shift()
      if (!event) {
        const news = new Promise<void>((resolve) => {
          wake = resolve
        })
        await Promise.race([news, abandonment])
        continue
      }
      if (event.data.requestId !== requestId) continue
      if (event.name === "done") return event.data
      if (event.name === "error") throw new LlamaGenerationError(event.data)
      yield event.data.text
    }
  } finally {
    stopListening()
  }
}
