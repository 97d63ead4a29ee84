/**
 * Animates a fixed set of numeric channels and calls `draw` after each change. Starting a segment,
 * replacing values or cancelling raises one shared counter, and a frame whose number is outdated
 * stops without calling `onEnd`. Channels that a segment doesn't name keep their values.
 */
export const CHANNELS = [
  "chapter",
  "expansion",
  "form",
  "postLayout",
  "postRetire",
  "formReveal",
  "localGrow",
  "localGreen",
  "routerGrow",
  "routerGreen",
  "secureGrow",
  "serverReturn",
  "serverGreen",
  "serverPause",
] as const

export type Channel = (typeof CHANNELS)[number]
export type ProgressChannels = Record<Channel, number>
export type Targets = Partial<ProgressChannels>

export const AT_REST = Object.fromEntries(CHANNELS.map((name) => [name, 0])) as ProgressChannels

/**
 * now() must count in the unit of durationMs, as the two are divided.
 */
export interface Clock {
  now(): number
  requestFrame(callback: () => void): void
}

/** Moves channels to where they are wanted, one segment at a time. */
export function createProgressMotor(draw: () => void, clock: Clock) {
  let progress = AT_REST
  let running = 0
  let reducedMotion = false

  const motor = {
    progress: () => progress,
    setReducedMotion(reduced: boolean) {
      reducedMotion = reduced
    },
    /** Stops where it is. */
    cancel() {
      running += 1
    },
    replace(channels: Targets) {
      running += 1
      progress = { ...progress, ...channels }
      draw()
    },
    animate(targets: Targets, durationMs: number, onEnd: () => void) {
      running += 1
      const segment = running
      const from = progress
      const start = clock.now()
      clock.requestFrame(function frame() {
        if (segment !== running) return
        const passed = (clock.now() - start) / durationMs
        // A zero duration or reduced motion reaches the target in the first frame, which still has
        // to be requested.
        const share = reducedMotion || durationMs === 0 ? 1 : Math.min(1, Math.max(0, passed))
        // Fast at first, then slowing: half the time covers 0.875 of the way.
        const eased = 1 - (1 - share) ** 3
        // Copied before writing, because in the first frame `progress` is still the same object as
        // `from`.
        progress = { ...progress }
        for (const [name, target] of Object.entries(targets) as [Channel, number][]) {
          progress[name] = from[name] + (target - from[name]) * eased
        }
        draw()
        // `draw` may itself have started, replaced or cancelled a segment; this one must then
        // neither go on nor report its end.
        if (segment !== running) return
        if (share < 1) clock.requestFrame(frame)
        else onEnd()
      })
    },
  }
  return motor
}
