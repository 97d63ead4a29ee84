import { useEffect, useState } from "react"
import { hasNetwork } from "@/core/platform"
import { checkBackendReachable } from "@/provisioning/registration"

const EVERY_MS = 2500

/** Asks again and again whether the service can be reached; null until the first answer. */
export function useInternetCheck(): boolean | null {
  const [hasInternet, setHasInternet] = useState<boolean | null>(null)

  useEffect(() => {
    let shown = true
    let running = false

    async function check() {
      // A check may outlast the interval, and an older answer must not follow a newer one.
      if (running) return
      running = true
      const reached = hasNetwork() && (await checkBackendReachable())
      running = false
      if (shown) setHasInternet(reached)
    }
    void check()
    const timer = setInterval(() => void check(), EVERY_MS)
    return () => {
      shown = false
      clearInterval(timer)
    }
  }, [])

  return hasInternet
}
