import { startTransition, useEffect, useState } from "react"
import { aheadMs, serviceNow } from "./serviceClock"

/** The service's present time, in steps, and at once when an answer corrects it. */
export function useServiceClock(stepMs: number): number {
  const [now, setNow] = useState(serviceNow)
  useEffect(() => {
    const show = () => startTransition(() => setNow(serviceNow()))
    const timer = setInterval(show, stepMs)
    const unwatch = aheadMs.subscribe(show)
    return () => {
      clearInterval(timer)
      unwatch()
    }
  }, [stepMs])
  return now
}
