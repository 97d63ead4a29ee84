import { useEffect, useState } from "react"
import { tiltToOffset } from "./model/tilt"

/** Where iOS keeps the question whether a page may know how the phone is held. */
interface AskingOrientation {
  requestPermission?: () => Promise<"granted" | "denied">
}

/** How the phone is held, kept in one record that the next drawn frame reads. */
export function useTiltParallax(enabled: boolean) {
  const [offset] = useState({ x: 0, y: 0 })

  useEffect(() => {
    const isStill = window.matchMedia("(prefers-reduced-motion: reduce)").matches
    if (!enabled || isStill || typeof DeviceOrientationEvent === "undefined") return
    const listening = new AbortController()
    const { signal } = listening
    const listen = () => {
      const follow = ({ gamma, beta }: DeviceOrientationEvent) => {
        const target = tiltToOffset(gamma, beta)
        offset.x += (target.x - offset.x) * 0.5
        offset.y += (target.y - offset.y) * 0.5
      }
      if (!signal.aborted) window.addEventListener("deviceorientation", follow, { signal })
    }
    const host = DeviceOrientationEvent as typeof DeviceOrientationEvent & AskingOrientation
    if (!host.requestPermission) listen()
    else {
      // The host accepts the question only as the answer to a touch.
      const ask = async () => {
        const answer = await host.requestPermission?.().catch(() => "denied")
        if (answer === "granted") listen()
      }
      window.addEventListener("touchend", ask, { signal, once: true })
    }
    return () => listening.abort()
  }, [enabled, offset])

  return offset
}
