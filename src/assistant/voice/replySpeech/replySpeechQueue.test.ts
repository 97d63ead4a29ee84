import { afterEach, beforeEach, expect, it, vi } from "vitest"
import { fakeAudio } from "@/assistant/service/speech/testing"
import { createReplySpeechQueue } from "./replySpeechQueue"

beforeEach(() => void vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

const REPLY = "One. Two. Three."

/** A reply whose sentences are turned into sound when, and if, the test says so. */
function speak() {
  const audio = fakeAudio()
  const events = { onPlaying: vi.fn(), onAmplitude: vi.fn(), onEnded: vi.fn(), onError: vi.fn() }
  const sounds = new Map<string, { resolve(blob: Blob): void; reject(error: Error): void }>()
  const queue = createReplySpeechQueue(
    (sentence) => new Promise((resolve, reject) => sounds.set(sentence, { resolve, reject })),
    events,
  )
  const settle = () => vi.advanceTimersByTimeAsync(50)
  return {
    queue,
    events,
    audio,
    asked: () => [...sounds.keys()],
    async ready(sentence: string) {
      sounds.get(sentence)?.resolve(new Blob([sentence]))
      await settle()
    },
    async lost(sentence: string) {
      sounds.get(sentence)?.reject(new Error("no voice"))
      await settle()
    },
    /** Lets the sentence end that is heard now, and gives it. */
    async hear() {
      const [sound] = audio.playing
      sound?.end()
      await settle()
      return sound && atob(sound.url.split(",")[1] ?? "")
    },
  }
}

it("speaks while the reply grows, in order, whichever sound comes first", async () => {
  const { queue, ready, hear, asked, events } = speak()
  queue.push("One. Tw")
  queue.push("One. Tw")
  expect(asked()).toEqual(["One."])
  queue.push(REPLY)
  queue.finish()
  await ready("Three.")
  await ready("One.")
  expect(await hear()).toBe("One.")
  expect(await hear()).toBeUndefined()
  await ready("Two.")
  expect([await hear(), await hear()]).toEqual(["Two.", "Three."])
  expect(events.onEnded).toHaveBeenCalledOnce()
  expect(events.onError).not.toHaveBeenCalled()
})

it("passes over a sentence that has no sound, also when it is lost before its turn", async () => {
  const { queue, ready, lost, hear, events } = speak()
  queue.push(REPLY)
  queue.finish()
  await lost("Two.")
  await ready("One.")
  await ready("Three.")
  expect([await hear(), await hear()]).toEqual(["One.", "Three."])
  expect(events.onEnded).toHaveBeenCalledOnce()
})

it("says so when nothing could be heard, and nothing at all once it was stopped", async () => {
  const silent = speak()
  silent.queue.push("One.")
  silent.queue.finish()
  await silent.lost("One.")
  expect(silent.events.onError).toHaveBeenCalledOnce()

  const { queue, ready, audio, events } = speak()
  queue.push("One. Two. ")
  await ready("One.")
  queue.stop()
  await ready("Two.")
  expect(audio.playing).toEqual([])
  expect(events.onEnded).not.toHaveBeenCalled()
})
