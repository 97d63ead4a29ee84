/*
 * Puts a canvas over its parent's area and runs the venation on it. Each change of `collapsed`
 * stops the running effect and starts a new one after a delay.
 */
import { useEffect, useRef, useState } from "react"
import { createParticles } from "./model/particles"
import { runVenation } from "./runVenation"

// The sidebar has its new width by then.
const START_MS = 300

export function VenationCanvas({ collapsed = false }: { collapsed?: boolean }) {
  const canvasRef = useRef<HTMLCanvasElement>(null)
  // Kept in state so that the same particles live on when the effect restarts.
  const [particles] = useState(createParticles)

  useEffect(() => {
    const canvas = canvasRef.current
    const parent = canvas?.parentElement
    const pen = canvas?.getContext("2d")
    if (!canvas || !parent || !pen) return
    // Does nothing until the timer has fired, so the cleanup can call it at any moment.
    let stop = () => {}
    const timer = setTimeout(() => {
      stop = runVenation(canvas, pen, parent, { collapsed, particles })
    }, START_MS)
    return () => {
      clearTimeout(timer)
      stop()
    }
  }, [collapsed, particles])

  return (
    // biome-ignore lint/a11y/noAriaHiddenOnFocusable: a canvas without a tabIndex takes no focus.
    <canvas
      ref={canvasRef}
      aria-hidden="true"
      data-testid="venation-canvas"
      className="pointer-events-none absolute top-0 left-0 z-1 size-full"
    />
  )
}
