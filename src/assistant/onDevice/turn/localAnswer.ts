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

/** Lets the model in the phone's memory write the answer. */
export async function writeLocalAnswer(
  request: { prompt: string; maxTokens: number },
  hooks: GenerationHooks,
  onDelta: (text: string) => void,
): Promise<string> {
  const { signal } = hooks
  let requestId: string | null = null
  const cancel = () => {
    // A generation that the runtime no longer knows has sent its last event already.
    if (requestId) localLlamaEngine.cancel({ requestId }).catch(() => undefined)
  }
  signal.addEventListener("abort", cancel)
  try {
    const tokens = streamLocalGeneration(request, (id) => {
      requestId = id
      if (signal.aborted) cancel()
    })
    return await consumeTokenStream(tokens, hooks, onDelta)
  } finally {
    signal.removeEventListener("abort", cancel)
  }
}
