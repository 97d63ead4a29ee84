import { useEffect, useState } from "react"

const ROTATION_MS = 7000

/** Moves through the items by itself while it may; choosing one doesn't restart the clock. */
export function useRotation(count: number, enabled: boolean) {
  const [selected, select] = useState(0)

  useEffect(() => {
    if (!enabled || count < 2) return
    const timer = setInterval(() => select((index) => (index + 1) % count), ROTATION_MS)
    return () => clearInterval(timer)
  }, [enabled, count])

  return [selected < count ? selected : 0, select] as const
}
