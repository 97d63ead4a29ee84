import { expect, it } from "vitest"
import { createPeakHoldFollower } from "./level"
import { createRoomLevel, createVoiceActivityDetector } from "./voiceActivity"

const FRAME = 1000 / 60

/** What is heard of a sound that has this level at each time. */
function listen(levelAt: (ms: number) => number, until: number) {
  const detector = createVoiceActivityDetector()
  const follower = createPeakHoldFollower()
  const room = createRoomLevel()
  const heard: [string, number][] = []
  for (let now = 0; now < until; now += FRAME) {
    const rms = levelAt(now)
    const event = detector.feed(follower.push(rms, now), now, room(rms, now))
    if (event) heard.push([event, Math.round(now / 100) / 10])
  }
  return heard
}

/** Four syllables a second, with the short gaps between them. */
const voice =
  (from: number, to: number, level = 0.25) =>
  (now: number) =>
    now >= from && now < to && (now - from) % 250 < 170 ? level : 0
const fan = (level: number) => (now: number) => level * (1 + 0.2 * Math.sin(now / 7))

it("hears a sentence from its first syllable to the pause after it, but no knock", () => {
  const sentence = voice(1000, 3000)
  const knock = (now: number) => (now >= 500 && now < 520 ? 0.03 : 0)
  const heard = listen((now) => sentence(now) + knock(now), 7000)
  expect(heard).toEqual([
    ["speech-start", 1.2],
    // A loud syllable rings on for two thirds of a second.
    ["speech-end", 5.1],
  ])
})

it("doesn't take a fan for a voice, and hears a voice over it", () => {
  expect(listen(fan(0.08), 20_000)).toEqual([])
  const [sentence, noise] = [voice(6000, 8000, 0.4), fan(0.08)]
  const heard = listen((now) => Math.max(sentence(now), noise(now)), 14_000)
  expect(heard.map(([event]) => event)).toEqual(["speech-start", "speech-end"])
  expect(heard[1]?.[1]).toBeLessThan(10)
})

it("lets somebody speak for long without a pause", () => {
  expect(listen(voice(2000, 30_000), 30_000)).toEqual([["speech-start", 2.2]])
})

it("gets used to a fan that starts during the call", () => {
  const noise = fan(0.08)
  const heard = listen((now) => (now < 1000 ? 0.001 : noise(now)), 20_000)
  expect(heard.map(([event]) => event)).toEqual(["speech-start", "speech-end"])
})
