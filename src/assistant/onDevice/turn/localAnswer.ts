import { localLlamaEngine, streamLocalGeneration } from "@/assistant/onDevice/engine"
import type { GenerationHooks } from "./underLimits"

/** Reads an answer to its end; once it is stopped, the rest is let go. */
async function consumeTokenStream(
  tokens: AsyncIterable<string>,
  { signal, onFirstToken, onOutputToken }: GenerationHooks,
  onDelta: (text: string) => void,
): Promise<string> {
  let answer = ""
  // Leaving the stream would free the assistant for the next question while the phone still writes.
  for await (const token of tokens) {
    if (signal.aborted) continue
    if (!answer) onFirstToken()
    if (signal.aborted) continue
    answer += token
    onDelta(token)
    onOutputToken()
  }
  return answer
}

/** The longest that a stopped model may take to fall silent. */
const SILENT_WITHIN_MS = 10_000

/** Lets the model in the phone's memory write the answer. */
export async function writeLocalAnswer(
  request: { prompt: string; maxTokens: number },
  hooks: GenerationHooks,
  onDelta: (text: string) => void,
): Promise<string> {
  const { signal } = hooks
  const abandoned = new AbortController()
  let requestId: string | null = null
  let giveUp: ReturnType<typeof setTimeout> | undefined
  const cancel = () => {
    // A generation that the runtime no longer knows has sent its last event already.
    if (requestId) localLlamaEngine.cancel({ requestId }).catch(() => undefined)
  }
  function stop() {
    cancel()
    // A model that ignores the stop would keep the assistant busy until the app restarts.
    giveUp = setTimeout(() => {
      localLlamaEngine.unload().catch(() => undefined)
      abandoned.abort()
    }, SILENT_WITHIN_MS)
  }
  if (signal.aborted) stop()
  signal.addEventListener("abort", stop)
  try {
    const tokens = streamLocalGeneration(request, {
      abandoned: abandoned.signal,
      onRequestId(id) {
        requestId = id
        if (signal.aborted) cancel()
      },
    })
    return await consumeTokenStream(tokens, hooks, onDelta)
  } finally {
    clearTimeout(giveUp)
    signal.removeEventListener("abort", stop)
  }
}
