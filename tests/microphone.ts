import { mkdtempSync, rmSync, writeFileSync } from "node:fs"
import { tmpdir } from "node:os"
import { join } from "node:path"
import type { Browser } from "playwright-core"
import { launchBrowser } from "./browser"

const RATE = 48_000

interface Sound {
  seconds: number
  /** When somebody speaks, in seconds from the beginning. */
  speech: number[][]
  /** How loud the fan is, from 0 to 1. */
  fan: number
}

/** A voice is a hum that comes and goes with its syllables; a fan rumbles on. */
function waveform({ seconds, speech, fan }: Sound): Int16Array {
  let rumble = 0
  return Int16Array.from({ length: seconds * RATE }, (_, index) => {
    const time = index / RATE
    rumble = 0.9 * rumble + 0.1 * (2 * Math.random() - 1)
    const isSpeaking = speech.some(([from = 0, to = 0]) => time >= from && time < to)
    const hum = [1, 2, 3, 4, 5, 6].reduce(
      (sum, tone) => sum + Math.sin(2 * Math.PI * 160 * tone * time) / tone,
      0,
    )
    const syllable = Math.max(0, Math.sin(2 * Math.PI * 4 * time)) ** 0.5
    const voice = isSpeaking ? 0.4 * hum * syllable : 0
    return Math.round(32_767 * Math.max(-1, Math.min(1, voice + 4 * fan * rumble)))
  })
}

function waveFile(samples: Int16Array): Buffer {
  const head = Buffer.alloc(44)
  head.write("RIFF", 0)
  head.writeUInt32LE(36 + samples.byteLength, 4)
  head.write("WAVEfmt ", 8)
  head.writeUInt32LE(16, 16)
  head.writeUInt16LE(1, 20)
  head.writeUInt16LE(1, 22)
  head.writeUInt32LE(RATE, 24)
  head.writeUInt32LE(RATE * 2, 28)
  head.writeUInt16LE(2, 32)
  head.writeUInt16LE(16, 34)
  head.write("data", 36)
  head.writeUInt32LE(samples.byteLength, 40)
  return Buffer.concat([head, Buffer.from(samples.buffer)])
}

/** A browser whose microphone hears this sound over and over, from the moment that it opens. */
export async function withMicrophone(sound: Sound, use: (browser: Browser) => Promise<void>) {
  const folder = mkdtempSync(join(tmpdir(), "microphone-"))
  const file = join(folder, "sound.wav")
  writeFileSync(file, waveFile(waveform(sound)))
  const browser = await launchBrowser(
    "--use-fake-ui-for-media-stream",
    "--use-fake-device-for-media-stream",
    `--use-file-for-fake-audio-capture=${file}`,
    "--autoplay-policy=no-user-gesture-required",
  )
  try {
    await use(browser)
  } finally {
    await browser.close()
    rmSync(folder, { recursive: true })
  }
}
