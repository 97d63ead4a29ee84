import { useCallback, useEffect, useMemo, useRef, useState } from "react"

export const PAGER_DELAY_MS = 12_000

interface AutoAdvanceInput {
  count: number
  current: number
  enabled: boolean
  onAdvance: (next: number) => void
  delayMs?: number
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
}: AutoAdvanceInput): AutoAdvance {
  const [runKey, setRunKey] = useState(0)
  const advance = useRef(onAdvance)
  advance.current = onAdvance
  const running = enabled && count > 1

  // biome-ignore lint/correctness/useExhaustiveDependencies: a touch starts the countdown anew
  useEffect(() => {
    if (!running) return
    const timer = setTimeout(() => advance.current((current + 1) % count), delayMs)
    return () => clearTimeout(timer)
  }, [running, count, current, delayMs, runKey])

  const touch = useCallback(() => setRunKey((key) => key + 1), [])
  return useMemo(() => ({ runKey, touch, running, delayMs }), [runKey, touch, running, delayMs])
}
