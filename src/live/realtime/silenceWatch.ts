const PATIENCE = 3
const LEAST_MS = 10_000

/**
 * Notices a connection that stays open but carries nothing any more: the service's pings stop.
 * How far apart they are is learnt from the pings themselves, and nothing is judged on a connection
 * before its first one.
 */
export function createSilenceWatch(onSilence: () => void) {
  let timer: ReturnType<typeof setTimeout> | undefined
  let lastPingAt: number | null = null
  let gapMs = 0

  function stop(): void {
    clearTimeout(timer)
    lastPingAt = null
  }

  return {
    heard(isPing: boolean): void {
      if (isPing) {
        const now = performance.now()
        if (lastPingAt !== null) gapMs = now - lastPingAt
        lastPingAt = now
      }
      if (lastPingAt === null || gapMs === 0) return
      clearTimeout(timer)
      timer = setTimeout(
        () => {
          stop()
          // Pings that a frozen page receives in one burst teach a gap far too short: learn it anew.
          gapMs = 0
          onSilence()
        },
        Math.max(LEAST_MS, PATIENCE * gapMs),
      )
    },
    stop,
  }
}
