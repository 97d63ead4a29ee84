/**
 * Judges a snapshot of a running answer against its limits and names the first one passed, or null
 * if there is none. It keeps no state and reads no clock. Reaching a limit exactly is still
 * allowed.
 */
export interface LocalTurnLimits {
  /** The longest wait for the first word. */
  ttftMs: number
  /** The longest time from the first word to the last. */
  generationMs: number
  totalMs: number
  maxIterations: number
  maxOutputTokens: number
}

export const DEFAULT_LOCAL_TURN_LIMITS: LocalTurnLimits = {
  ttftMs: 15_000,
  generationMs: 90_000,
  totalMs: 120_000,
  maxIterations: 5,
  maxOutputTokens: 512,
}

export type LimitCode =
  | "TOTAL_TIMEOUT"
  | "TTFT_TIMEOUT"
  | "GENERATION_TIMEOUT"
  | "MAX_ITERATIONS"
  | "TOKEN_BUDGET_EXCEEDED"

interface TurnProgress {
  limits: LocalTurnLimits
  elapsedMs: number
  firstTokenMs?: number
  iteration: number
  outputTokens: number
}

export function evaluateTurnLimits(progress: TurnProgress): LimitCode | null {
  const { limits, elapsedMs, firstTokenMs, iteration, outputTokens } = progress
  if (elapsedMs > limits.totalMs) return "TOTAL_TIMEOUT"
  // With the first token at 5,000 ms, an elapsed time of 95,001 ms makes 90,001 and passes the
  // default generationMs by one.
  if (firstTokenMs === undefined) {
    if (elapsedMs > limits.ttftMs) return "TTFT_TIMEOUT"
  } else if (elapsedMs - firstTokenMs > limits.generationMs) return "GENERATION_TIMEOUT"
  // generateUnderLimits counts from 1, so the default allows four further rounds.
  if (iteration > limits.maxIterations) return "MAX_ITERATIONS"
  return outputTokens > limits.maxOutputTokens ? "TOKEN_BUDGET_EXCEEDED" : null
}
