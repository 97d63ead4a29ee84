import { startTransition, useCallback, useEffect, useRef } from "react"

const FLUSH_MS = 400

/**
 * Gathers items and hands them over together, so that a busy list redraws a few times a second.
 * All lists do so on the same beat, which makes it one drawing for all of them.
 */
export function useBatched<Item>(onBatch: (items: Item[]) => void): (item: Item) => void {
  const waiting = useRef<Item[]>([])
  const timer = useRef<ReturnType<typeof setTimeout> | undefined>(undefined)
  const latest = useRef(onBatch)
  latest.current = onBatch

  useEffect(
    () => () => {
      clearTimeout(timer.current)
      waiting.current = []
    },
    [],
  )

  return useCallback((item) => {
    waiting.current.push(item)
    if (waiting.current.length > 1) return
    timer.current = setTimeout(
      // Redrawing a long list may be interrupted: scrolling and presses come first.
      () => startTransition(() => latest.current(waiting.current.splice(0))),
      // All lists hand over at the same moments, and the screen redraws once for them together.
      FLUSH_MS - (performance.now() % FLUSH_MS),
    )
  }, [])
}
