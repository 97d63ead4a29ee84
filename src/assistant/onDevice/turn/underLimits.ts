import { evaluateTurnLimits, type LimitCode, type LocalTurnLimits } from "./model/turnLimits"

export class LocalTurnLimitError extends Error {
  override readonly name = "LocalTurnLimitError"
  readonly code: LimitCode

  constructor(code: LimitCode) {
    super(code)
    this.code = code
  }
}

export class LocalTurnCancelledError extends Error {
  override readonly name = "LocalTurnCancelledError"

  constructor() {
    super("CANCELLED")
  }
}

export interface GenerationHooks {
  /** The generation must stop when it fires. */
  signal: AbortSignal
  /** Before the first piece of the answer is used. */
  onFirstToken(): void
  onOutputToken(count?: number): void
  /** At the start of each further round. */
  onIteration(): void
}

interface LimitedRun {
  limits: LocalTurnLimits
  /** Stops the generation; whoever else fires it cancels the turn. */
  abort: AbortController
  nowMs: () => number
}

/**
 * Runs a generation that may take too long or say too much. Whatever stops it, the answer comes only
 * after the generation itself has ended: until then the phone is still at work.
 */
export async function generateUnderLimits<Value>(
  generate: (hooks: GenerationHooks) => Promise<Value>,
  { limits, abort, nowMs }: LimitedRun,
): Promise<Value> {
  const startedAt = nowMs()
  const elapsed = () => nowMs() - startedAt
  const timers: ReturnType<typeof setTimeout>[] = []
  let firstTokenMs: number | undefined
  let iteration = 1
  let outputTokens = 0
  let tripped: LimitCode | null = null

  function trip(code: LimitCode | null) {
    // A limit that is reached after the user's own stop changes nothing.
    if (!code || tripped || abort.signal.aborted) return
    tripped = code
    abort.abort()
  }
  const evaluate = () =>
    trip(
      evaluateTurnLimits({ limits, elapsedMs: elapsed(), firstTokenMs, iteration, outputTokens }),
    )
  const evaluateIn = (ms: number) => timers.push(setTimeout(evaluate, ms + 1))
  const verdict = () => {
    evaluate()
    if (tripped) return new LocalTurnLimitError(tripped)
    return abort.signal.aborted ? new LocalTurnCancelledError() : null
  }

  evaluateIn(limits.ttftMs)
  evaluateIn(limits.totalMs)
  let value: Value
  try {
    const running = generate({
      signal: abort.signal,
      onFirstToken() {
        if (firstTokenMs !== undefined) return
        if (elapsed() > limits.ttftMs) return trip("TTFT_TIMEOUT")
        firstTokenMs = elapsed()
        evaluateIn(limits.generationMs)
        evaluate()
      },
      onOutputToken(count = 1) {
        outputTokens += count
        evaluate()
      },
      onIteration() {
        iteration += 1
        evaluate()
      },
    })
    if (!running) throw new Error("LOCAL_GENERATION_NOT_STARTED")
    value = await running
  } catch (error) {
    throw verdict() ?? error
  } finally {
    timers.forEach(clearTimeout)
  }
  const stopped = verdict()
  if (stopped) throw stopped
  return value
}
