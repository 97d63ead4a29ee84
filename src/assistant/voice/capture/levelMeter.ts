import { timeDomainRms } from "./model/level"

export interface LevelMeter {
  rms(): number
  disconnect(): void
}

export function createLevelMeter(context: AudioContext, source: AudioNode): LevelMeter {
  const analyser = context.createAnalyser()
  analyser.fftSize = 512
  const samples = new Uint8Array(analyser.fftSize)
  source.connect(analyser)
  return {
    rms() {
      analyser.getByteTimeDomainData(samples)
      return timeDomainRms(samples)
    },
    disconnect() {
      source.disconnect(analyser)
      analyser.disconnect()
    },
  }
}

/** What the orb looks at. */
export function createVisualAnalyser(
  context: AudioContext,
  source: AudioNode,
  smoothing: number,
): AnalyserNode {
  const analyser = context.createAnalyser()
  analyser.fftSize = 256
  analyser.smoothingTimeConstant = smoothing
  source.connect(analyser)
  return analyser
}
