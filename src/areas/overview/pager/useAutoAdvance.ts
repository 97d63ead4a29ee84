import { useCallback, useEffect, useMemo, useRef, useState } from "react"

const PAGER_DELAY_MS = 12_000
const REDRAW_MS = 300
const WATCH_MS = 1000

interface AutoAdvanceInput {
  count: number
  current: number
  enabled: boolean
  onAdvance: (next: number) => void
  delayMs?: number
  /** While it says yes, the countdown starts again and again. */
  isInUse?: () => boolean
}

export interface AutoAdvance {
  /** Another key for each countdown. */
  runKey: number
  touch: () => void
  running: boolean
  delayMs: number
}

export function useAutoAdvance({
  count,
  current,
  enabled,
  onAdvance,
  delayMs = PAGER_DELAY_MS,
  isInUse = () => false,
}: AutoAdvanceInput): AutoAdvance {
  const [runKey, setRunKey] = useState(0)
  const touchedAt = useRef(0)
  const shownAt = useRef(0)
  const advance = useRef(onAdvance)
  advance.current = onAdvance
  const inUse = useRef(isInUse)
  inUse.current = isInUse
  const running = enabled && count > 1

  useEffect(() => {
    if (!running) return
    let timer: ReturnType<typeof setTimeout>
    const startedAt = performance.now()
    function waitOn(ms: number) {
      timer = setTimeout(() => {
        const rest = Math.max(startedAt, touchedAt.current) + delayMs - performance.now()
        if (rest > 0) waitOn(rest)
        else advance.current((current + 1) % count)
      }, ms)
    }
    waitOn(delayMs)
    return () => clearTimeout(timer)
  }, [running, count, current, delayMs])

  const touch = useCallback(() => {
    touchedAt.current = performance.now()
    // A scroll touches with every frame; drawing the countdown anew each time would slow it down.
    if (touchedAt.current - shownAt.current < REDRAW_MS) return
    shownAt.current = touchedAt.current
    setRunKey((key) => key + 1)
  }, [])

  useEffect(() => {
    if (!running) return
    const watch = setInterval(() => inUse.current() && touch(), WATCH_MS)
    return () => clearInterval(watch)
  }, [running, touch])
  return useMemo(() => ({ runKey, touch, running, delayMs }), [runKey, touch, running, delayMs])
}
