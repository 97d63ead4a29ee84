import { startTransition, useEffect, useState } from "react"

const CLOCK_MS = 5000

/** The present time, in the steps in which ages are shown. */
export function useFreshnessClock(): number {
  const [now, setNow] = useState(() => Date.now())
  useEffect(() => {
    const timer = setInterval(() => startTransition(() => setNow(Date.now())), CLOCK_MS)
    return () => clearInterval(timer)
  }, [])
  return now
}
