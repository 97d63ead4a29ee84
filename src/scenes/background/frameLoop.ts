import { FRAME_MS, keepDrawing } from "@/scenes/decoration"
import type { Pen } from "@/scenes/pen"

/** `t` is the page's clock in seconds. */
export type DrawFrame = (pen: Pen, t: number, width: number, height: number) => void

export interface FrameLoopOptions {
  /** Draws only every so many frames, of 60 in a second. */
  frameSkip?: number
  maxDpr?: number
}

/** Keeps a canvas as large as its parent and drawn, until the returned function ends it. */
export function runFrameLoop(
  canvas: HTMLCanvasElement,
  parent: HTMLElement,
  draw: DrawFrame,
  { frameSkip = 1, maxDpr = 2 }: FrameLoopOptions = {},
): () => void {
  const ratio = Math.min(window.devicePixelRatio || 1, maxDpr)
  const stillness = window.matchMedia("(prefers-reduced-motion: reduce)")
  let size = { width: 0, height: 0 }
  let fitted = size

  const drawing = keepDrawing((now) => {
    const pen = canvas.getContext("2d")
    if (!pen) return null
    // A canvas that gets a new size is empty: it gets its picture in the same frame.
    if (fitted !== size) resize()
    pen.setTransform(ratio, 0, 0, ratio, 0, 0)
    pen.clearRect(0, 0, size.width, size.height)
    draw(pen, stillness.matches ? 0 : now / 1000, size.width, size.height)
    return stillness.matches ? null : frameSkip * FRAME_MS
  })

  function redraw() {
    if (size.width > 0 && size.height > 0) drawing.drawNow()
    else drawing.stop()
  }

  function resize() {
    fitted = size
    canvas.width = Math.floor(size.width * ratio)
    canvas.height = Math.floor(size.height * ratio)
    canvas.style.width = `${size.width}px`
    canvas.style.height = `${size.height}px`
  }

  function measure() {
    const { width, height } = parent.getBoundingClientRect()
    if (width === size.width && height === size.height) return
    size = { width, height }
    redraw()
  }

  measure()
  const observer = new ResizeObserver(measure)
  observer.observe(parent)
  stillness.addEventListener("change", redraw)
  return () => {
    drawing.stop()
    observer.disconnect()
    stillness.removeEventListener("change", redraw)
  }
}
