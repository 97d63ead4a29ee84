import { spokenText } from "@/assistant/service/speech"
import { flushSpeakableRest, splitSpeakableSentences } from "./model/sentences"
import { type PlaybackEvents, playSpeechBlob } from "./playSpeechBlob"

export interface ReplySpeechQueue {
  /** The whole reply so far. */
  push(text: string): void
  /** The reply is complete. */
  finish(): void
  /** Silence, and not a word to the owner any more. */
  stop(): void
}

/** Speaks a reply while it is still being written, sentence by sentence and in their order. */
export function createReplySpeechQueue(
  synthesize: (sentence: string) => Promise<Blob>,
  events: PlaybackEvents,
): ReplySpeechQueue {
  /** By place in the reply; null can't be heard and is skipped when its turn comes. */
  const audio = new Map<number, Blob | null>()
  let asked = 0
  let next = 0
  let carried = ""
  let consumed = 0
  let player: { stop(): void } | null = null
  let finished = false
  let heard = false
  let over = false

  async function speak(sentence: string) {
    const text = spokenText(sentence)
    if (!text) return
    const place = asked
    asked += 1
    const blob = await synthesize(text).catch(() => null)
    audio.set(place, blob)
    playNext()
  }

  function playNext() {
    if (over || player) return
    while (audio.get(next) === null) next += 1
    const blob = audio.get(next)
    if (blob) {
      audio.delete(next)
      next += 1
      play(blob)
    } else if (finished && next === asked) {
      over = true
      if (heard) events.onEnded()
      else events.onError(new Error("reply synthesis produced no audio"))
    }
  }

  function play(blob: Blob) {
    const goOn = () => {
      player = null
      playNext()
    }
    player = playSpeechBlob(blob, {
      onPlaying(analyser) {
        heard = true
        events.onPlaying(analyser)
      },
      onAmplitude: events.onAmplitude,
      onEnded: goOn,
      onError: goOn,
    })
  }

  return {
    push(text) {
      if (over || finished || text.length <= consumed) return
      const { sentences, rest } = splitSpeakableSentences(carried, text.slice(consumed))
      consumed = text.length
      carried = rest
      for (const sentence of sentences) void speak(sentence)
    },
    finish() {
      if (over || finished) return
      finished = true
      for (const sentence of flushSpeakableRest(carried)) void speak(sentence)
      carried = ""
      playNext()
    },
    stop() {
      over = true
      player?.stop()
      player = null
      audio.clear()
    },
  }
}
