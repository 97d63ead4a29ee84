import { type RefObject, useEffect } from "react"
import type { ExtensionPreviewPainter } from "./painters/animation"

/** Phones, and people who ask for less motion, keep an empty canvas. */
function isMotionWelcome(): boolean {
  return window.innerWidth >= 640 && !window.matchMedia("(prefers-reduced-motion: reduce)").matches
}

/** Fits the canvas to its parent and restarts the painter whenever that changes its size. */
export function useCanvasAnimation(
  canvas: RefObject<HTMLCanvasElement | null>,
  painter: ExtensionPreviewPainter,
): void {
  useEffect(() => {
    const surface = canvas.current
    const parent = surface?.parentElement
    const context = surface?.getContext("2d")
    if (!surface || !parent || !context || !isMotionWelcome()) return
    let stop = () => {}
    let size = ""

    function start() {
      const { clientWidth: width, clientHeight: height } = parent!
      // The observer also reports the size that the first start has used already.
      if (width === 0 || height === 0 || size === `${width}x${height}`) return
      size = `${width}x${height}`
      stop()
      const ratio = window.devicePixelRatio || 1
      surface!.width = width * ratio
      surface!.height = height * ratio
      context!.scale(ratio, ratio)
      stop = painter(context!, width, height)
    }

    start()
    const observer = new ResizeObserver(start)
    observer.observe(parent)
    return () => {
      observer.disconnect()
      stop()
    }
  }, [canvas, painter])
}
