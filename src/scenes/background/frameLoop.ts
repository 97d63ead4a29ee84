import { createPace } from "@/scenes/decoration"
import type { Pen } from "@/scenes/pen"

/** `t` is the page's clock in seconds. */
export type DrawFrame = (pen: Pen, t: number, width: number, height: number) => void

export interface FrameLoopOptions {
  /** Draws only every so many frames. */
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
  let skipped = 0
  const mayDraw = createPace()
  let pending = 0

  // The only place that asks for a frame: however often something changes, one is pending.
  function request() {
    cancelAnimationFrame(pending)
    pending = size.width > 0 && size.height > 0 ? requestAnimationFrame(frame) : 0
  }

  function frame(time: number) {
    pending = 0
    const rests = !mayDraw(time) || skipped > 0
    if (rests && fitted === size) {
      skipped = Math.max(0, skipped - 1)
      request()
      return
    }
    const pen = canvas.getContext("2d")
    if (!pen) return
    // A canvas that gets a new size is empty: it gets its picture in the same frame.
    if (fitted !== size) resize()
    skipped = frameSkip - 1
    pen.setTransform(ratio, 0, 0, ratio, 0, 0)
    pen.clearRect(0, 0, size.width, size.height)
    draw(pen, stillness.matches ? 0 : time / 1000, size.width, size.height)
    if (!stillness.matches) request()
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
    request()
  }

  measure()
  const observer = new ResizeObserver(measure)
  observer.observe(parent)
  stillness.addEventListener("change", request)
  return () => {
    cancelAnimationFrame(pending)
    observer.disconnect()
    stillness.removeEventListener("change", request)
  }
}
