/*
 * Checks on a fake clock when generateUnderLimits stops a generation and what it reports. The
 * helper run turns an answer or a failure into one text that can be compared with the expected
 * word. Its generation takes 500 ms to end after a stop, which shows whether the caller waits for
 * it.
 */
import { afterEach, beforeEach, expect, it, vi } from "vitest"
import { DEFAULT_LOCAL_TURN_LIMITS } from "./model/turnLimits"
import { type GenerationHooks, generateUnderLimits } from "./underLimits"

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))

/** Runs a script under the limits; it needs half a second more to stop. */
function run(
  script: (hooks: GenerationHooks) => Promise<unknown>,
  limits = DEFAULT_LOCAL_TURN_LIMITS,
) {
  const abort = new AbortController()
  const result = generateUnderLimits(
    async (hooks) => {
      const stopped = new Promise((resolve) => hooks.signal.addEventListener("abort", resolve))
      // A stop ends the race even if the script would go on, as in a generation that obeys its
      // signal.
      await Promise.race([script(hooks), stopped])
      if (hooks.signal.aborted) await wait(500)
      return "answer"
    },
    { limits, abort, nowMs: Date.now },
  )
  // Caught at once, since the rejection comes while the clock is being advanced, before a test
  // awaits it.
  const outcome = result.catch((error: Error) => error.message)
  return { outcome, abort }
}

// A limit trips one millisecond after it is reached. The last two cases start at 10,000 so that
// even 100,001 ms in all stays under the total of 120,000.
it.each([
  [15_000, 0, "answer"],
  [15_001, 0, "TTFT_TIMEOUT"],
  [10_000, 90_000, "answer"],
  [10_000, 90_001, "GENERATION_TIMEOUT"],
])("first word after %d ms, last one %d ms later: %s", async (firstMs, restMs, expected) => {
  const { outcome } = run(async ({ onFirstToken }) => {
    await wait(firstMs)
    onFirstToken()
    await wait(restMs)
  })
  await vi.runAllTimersAsync()
  expect(await outcome).toBe(expected)
})

it("allows only so many words, rounds and minutes", async () => {
  const limits = { ...DEFAULT_LOCAL_TURN_LIMITS, totalMs: 20_000 }
  // The fifth onIteration opens a sixth round, one over the limit. The last script reports its
  // first word at once, so that only the total of 20,000 can stop it.
  const scripts: [string, (hooks: GenerationHooks) => Promise<unknown>][] = [
    ["answer", async ({ onFirstToken, onOutputToken }) => [onFirstToken(), onOutputToken(512)]],
    ["TOKEN_BUDGET_EXCEEDED", async ({ onOutputToken }) => onOutputToken(513)],
    ["MAX_ITERATIONS", async ({ onIteration }) => Array.from({ length: 5 }, onIteration)],
    ["TOTAL_TIMEOUT", async ({ onFirstToken }) => [onFirstToken(), await wait(30_000)]],
  ]
  for (const [expected, script] of scripts) {
    const { outcome } = run(script, limits)
    await vi.runAllTimersAsync()
    expect(await outcome).toBe(expected)
  }
})

it("answers a stop only once the generation has fallen silent", async () => {
  const { outcome, abort } = run(({ onFirstToken }) => {
    onFirstToken()
    return wait(60_000)
  })
  let settled = false
  void outcome.then(() => {
    settled = true
  })
  await vi.advanceTimersByTimeAsync(1000)
  abort.abort()
  await vi.advanceTimersByTimeAsync(499)
  expect(settled).toBe(false)
  await vi.advanceTimersByTimeAsync(1)
  expect(await outcome).toBe("CANCELLED")
  // The script's own wait of 60 seconds may remain, but no timer of the limits.
  expect(vi.getTimerCount()).toBeLessThanOrEqual(1)
})

it("lets a stop replace the failure that it caused", async () => {
  const abort = new AbortController()
  const result = generateUnderLimits(
    async () => {
      abort.abort()
      throw new Error("broken pipe")
    },
    { limits: DEFAULT_LOCAL_TURN_LIMITS, abort, nowMs: Date.now },
  )
  await expect(result).rejects.toThrow("CANCELLED")
})
