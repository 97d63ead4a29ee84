import { timeDomainRms } from "@/assistant/voice/capture"
import { clamp } from "./model/spring"

/** The frequency bins at which the six bands begin, and where the last one ends. */
const ORB_BAND_EDGES = [2, 6, 12, 22, 38, 64, 96]

export interface OrbReading {
  level: number
  dB: number
  /** 0 is dull, 1 is bright. */
  tone: number
  bands: number[]
  treble: number
}

/** For an analyser with an FFT size of 256. */
export function createOrbAudioReader() {
  const frequencies = new Uint8Array(128)
  const waveform = new Uint8Array(256)
  let level = 0

  function sumOf(from: number, to: number): number {
    let sum = 0
    for (let bin = from; bin < to; bin++) sum += frequencies[bin] ?? 0
    return sum
  }
  function toneOf(): number {
    const sum = sumOf(2, 110)
    if (sum === 0) return 0.4
    let weighted = 0
    for (let bin = 2; bin < 110; bin++) weighted += bin * (frequencies[bin] ?? 0)
    return clamp((weighted / sum - 8) / 55, 0, 1)
  }

  return (analyser: AnalyserNode | null, speaking: boolean): OrbReading | null => {
    if (!analyser) return null
    analyser.getByteFrequencyData(frequencies)
    analyser.getByteTimeDomainData(waveform)
    const rms = timeDomainRms(waveform)
    level += (Math.min(1, rms * 3.2) - level) * (speaking ? 0.4 : 0.5)
    return {
      level,
      dB: 20 * Math.log10(Math.max(rms, 0.0001)),
      tone: toneOf(),
      bands: ORB_BAND_EDGES.slice(0, -1).map((from, band) => {
        const to = ORB_BAND_EDGES[band + 1] ?? from
        return Math.min(1, (sumOf(from, to) / (to - from) / 255) ** 0.8 * 1.6)
      }),
      treble: Math.min(1, (sumOf(40, 96) / 56 / 255) * 1.7),
    }
  }
}
