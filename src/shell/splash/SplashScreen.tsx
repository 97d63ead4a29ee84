/*
 * Covers the screen with the node field and the icon. The end of the sweep starts the fade, and a
 * timer then calls onDone. The component doesn't remove itself; it stays, transparent, until its
 * parent stops rendering it.
 */
import { clsx } from "clsx"
import { useEffect, useEffectEvent, useState } from "react"
import { publicFile } from "@/core/config"
import { hostPrefersReducedMotion, SplashNodeField } from "./SplashNodeField"

type SplashScreenProps = { onDone: () => void; imageSrc?: string }

export function SplashScreen({
  onDone,
  imageSrc = publicFile("/caldrimo_icon.png"),
}: SplashScreenProps) {
  // Read once on mount, so a setting changed midway doesn't restart the sweep.
  const [reducedMotion] = useState(hostPrefersReducedMotion)
  const [fading, setFading] = useState(false)
  const done = useEffectEvent(onDone)

  useEffect(() => {
    if (!fading) return
    // The 600 ms equal the duration of the opacity transition below, so the two must change
    // together.
    const timer = setTimeout(() => done(), reducedMotion ? 200 : 600)
    return () => clearTimeout(timer)
  }, [fading, reducedMotion])

  return (
    <div
      aria-hidden="true"
      data-testid="splash-screen"
      // Not `cn`: its first call takes longer than the rest of the splash.
      className={clsx(
        "fixed inset-0 z-gate flex items-center justify-center bg-[#36373F] transition-opacity duration-600 ease-[ease]",
        fading ? "opacity-0" : "opacity-100",
      )}
    >
      <SplashNodeField
        reducedMotion={reducedMotion}
        onSweepDone={() => setFading(true)}
        className="absolute inset-0"
      />
      <img
        src={imageSrc}
        alt=""
        className={clsx("relative h-[108px]", !reducedMotion && "splash-icon-motion")}
      />
    </div>
  )
}
