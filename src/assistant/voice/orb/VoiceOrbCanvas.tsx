import { useEffect, useRef } from "react"
import { useMediaQuery } from "@/core/platform"
import { useOwnPreferences } from "@/core/preferences"
import type { OrbState } from "./model/motion"
import { VoiceOrb } from "./VoiceOrb"

interface VoiceOrbCanvasProps {
  state: OrbState
  /** How loud the reply is; the orb itself listens to the analyser. */
  amplitude: number
  analyser: AnalyserNode | null
}

const LONGEST_STEP = 0.05

export function VoiceOrbCanvas({ state, amplitude, analyser }: VoiceOrbCanvasProps) {
  const canvas = useRef<HTMLCanvasElement>(null)
  const latest = useRef({ state, analyser })
  latest.current = { state, analyser }
  const wantsStillness = useOwnPreferences()?.reduce_animations === true
  const isStill = useMediaQuery("(prefers-reduced-motion: reduce)") || wantsStillness
  const stillState = isStill ? state : null

  useEffect(() => {
    const element = canvas.current
    const context = element?.getContext("2d")
    const blur = document.createElement("canvas").getContext("2d")
    if (!element || !context || !blur) return
    const orb = new VoiceOrb(context, blur)
    return stillState ? showStill(element, orb, stillState) : animate(element, orb, latest)
  }, [stillState])

  return (
    <canvas
      ref={canvas}
      role="img"
      aria-label={`ombri: ${state}`}
      data-state={state}
      data-amplitude={amplitude}
      className="h-[56dvh] min-h-0 w-full shrink"
    />
  )
}

function showStill(canvas: HTMLCanvasElement, orb: VoiceOrb, state: OrbState) {
  orb.setState(state)
  const observer = new ResizeObserver(() => {
    orb.resize()
    orb.standStill()
  })
  observer.observe(canvas)
  return () => observer.disconnect()
}

function animate(
  canvas: HTMLCanvasElement,
  orb: VoiceOrb,
  latest: { current: { state: OrbState; analyser: AnalyserNode | null } },
) {
  let before = performance.now()
  let frame = requestAnimationFrame(function draw(now) {
    frame = requestAnimationFrame(draw)
    orb.setState(latest.current.state)
    orb.step(Math.min(LONGEST_STEP, Math.max(0, now - before) / 1000), latest.current.analyser)
    before = now
  })
  const observer = new ResizeObserver(() => orb.resize())
  observer.observe(canvas)
  return () => {
    cancelAnimationFrame(frame)
    observer.disconnect()
  }
}
