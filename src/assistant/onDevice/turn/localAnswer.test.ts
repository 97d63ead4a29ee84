/*
 * Checks that a stopped answer is given up even if the engine stops responding. Fake timers play
 * through the waiting time, and both cases share one course of events.
 */
import { afterEach, expect, it, vi } from "vitest"
import { localLlamaEngine } from "@/assistant/onDevice/engine"
import { writeLocalAnswer } from "./localAnswer"

afterEach(() => vi.useRealTimers())

/**
 * Stands for an engine call that neither resolves nor rejects.
 */
const never = () => new Promise<never>(() => {})

it.each([
  ["names the answer but never ends it", async () => ({ requestId: "1" })],
  ["doesn't even take the question", never],
])("gives up ten seconds after the stop on a model that %s", async (_, generate) => {
  vi.useFakeTimers()
  vi.spyOn(localLlamaEngine, "generate").mockImplementation(generate)
  vi.spyOn(localLlamaEngine, "cancel").mockImplementation(never)
  // Unloading hangs as well, so the answer has to end without waiting for it.
  const unload = vi.spyOn(localLlamaEngine, "unload").mockImplementation(never)
  const stop = new AbortController()
  const hooks = { signal: stop.signal, onFirstToken() {}, onOutputToken() {}, onIteration() {} }
  const ended = vi.fn()
  writeLocalAnswer({ prompt: "", maxTokens: 1 }, hooks, () => {}).catch(ended)

  // A minute without a stop comes first: the ten seconds count from the stop, not from the
  // question.
  await vi.advanceTimersByTimeAsync(60_000)
  stop.abort()
  // At 9999 ms nothing has happened yet; the last millisecond brings both the rejection and the
  // unloading.
  await vi.advanceTimersByTimeAsync(9999)
  expect([ended, unload].map(({ mock }) => mock.calls.length)).toEqual([0, 0])
  await vi.advanceTimersByTimeAsync(1)
  expect([ended, unload].map(({ mock }) => mock.calls.length)).toEqual([1, 1])
})
