import {
  createLevelMeter,
  createVisualAnalyser,
  getSharedAudioContext,
} from "@/assistant/voice/capture"
import { blobToDataUrl } from "@/core/files"

export interface PlaybackEvents {
  onPlaying(analyser: AnalyserNode): void
  onAmplitude(rms: number): void
  /** Either this or `onError`, once, unless it was stopped. */
  onEnded(): void
  onError(error: unknown): void
}

const GAIN = 3
const SMOOTHING = 0.55

/** Plays one sentence, loud enough for a room with fans. */
export function playSpeechBlob(blob: Blob, events: PlaybackEvents): { stop(): void } {
  let over = false
  let release = () => {}
  const finish = (tell?: () => void) => {
    if (over) return
    over = true
    release()
    tell?.()
  }

  async function play() {
    const element = new Audio(await blobToDataUrl(blob))
    if (over) return
    const output = route(element)
    release = output.release
    element.onended = () => finish(events.onEnded)
    element.onerror = () => finish(() => events.onError(new Error("audio playback error")))
    await element.play()
    if (over) return
    events.onPlaying(output.analyser)
    output.follow(events.onAmplitude)
  }
  play().catch((error: unknown) => finish(() => events.onError(error)))
  return { stop: () => finish() }
}

function route(element: HTMLAudioElement) {
  const context = getSharedAudioContext()
  const source = context.createMediaElementSource(element)
  const gain = context.createGain()
  const compressor = context.createDynamicsCompressor()
  gain.gain.value = GAIN
  source.connect(gain).connect(compressor).connect(context.destination)
  const meter = createLevelMeter(context, source)
  const analyser = createVisualAnalyser(context, source, SMOOTHING)
  let frame = 0
  return {
    analyser,
    follow(tell: (rms: number) => void) {
      const next = () => {
        frame = requestAnimationFrame(next)
        tell(meter.rms())
      }
      next()
    },
    release() {
      cancelAnimationFrame(frame)
      element.onended = null
      element.onerror = null
      element.pause()
      meter.disconnect()
      for (const node of [analyser, source, gain, compressor]) node.disconnect()
    },
  }
}
