/** How loud a waveform of unsigned bytes is, where 128 is silence. */
export function timeDomainRms(samples: ArrayLike<number>): number {
  if (samples.length === 0) return 0
  let sum = 0
  for (let at = 0; at < samples.length; at++) sum += (((samples[at] ?? 128) - 128) / 128) ** 2
  return Math.sqrt(sum / samples.length)
}

/** Follows a level up at once and down slowly, so that the gaps between syllables don't count. */
export function createPeakHoldFollower(decayMs = 300) {
  let held = 0
  let last: number | null = null
  return {
    push(level: number, now: number): number {
      const passed = last === null ? Number.POSITIVE_INFINITY : Math.max(0, now - last)
      held = Math.max(level, held * Math.exp(-passed / decayMs))
      last = now
      return held
    },
    reset() {
      held = 0
      last = null
    },
  }
}
