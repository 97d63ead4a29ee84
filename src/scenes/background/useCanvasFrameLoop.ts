import { useEffect, useEffectEvent, useRef } from "react"
import { type DrawFrame, type FrameLoopOptions, runFrameLoop } from "./frameLoop"

/** Draws on the canvas that gets the returned reference, always with the latest `draw`. */
export function useCanvasFrameLoop(draw: DrawFrame, { frameSkip, maxDpr }: FrameLoopOptions = {}) {
  const canvasRef = useRef<HTMLCanvasElement>(null)
  const drawLatest = useEffectEvent(draw)

  useEffect(() => {
    const canvas = canvasRef.current
    if (!canvas?.parentElement) return
    const drawFrame: DrawFrame = (...frame) => drawLatest(...frame)
    return runFrameLoop(canvas, canvas.parentElement, drawFrame, { frameSkip, maxDpr })
  }, [frameSkip, maxDpr])

  return canvasRef
}
