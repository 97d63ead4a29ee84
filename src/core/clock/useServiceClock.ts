import { startTransition, useEffect, useState } from "react"
import { serviceNow } from "./serviceClock"

/** The service's present time, in steps. */
export function useServiceClock(stepMs: number): number {
  const [now, setNow] = useState(serviceNow)
  useEffect(() => {
    const timer = setInterval(() => startTransition(() => setNow(serviceNow())), stepMs)
    return () => clearInterval(timer)
  }, [stepMs])
  return now
}
