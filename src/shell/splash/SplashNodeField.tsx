/*
 * Draws the splash's nodes on a canvas and reports when the sweep is over. The effect picks one of
 * three ways: a plain timer when there is no 2D context, a still picture for reduced motion, or an
 * animation loop. Each returns its own cleanup, which React runs on unmount and before a restart.
 * The still picture and the loop both leave the sizing to keepFitted.
 */
import { clsx } from "clsx"
import { useEffect, useEffectEvent, useRef } from "react"
import { drawSplashFrame } from "./drawSplashFrame"
import { createSplashNodes, sweepPointer } from "./model/splashNodes"

const REDUCED_HOLD_MS = 600

type SplashNodeFieldProps = {
  sweepMs?: number
  onSweepDone: () => void
  reducedMotion?: boolean
  className?: string
}

export const hostPrefersReducedMotion = () =>
  window.matchMedia?.("(prefers-reduced-motion: reduce)").matches ?? false

export function SplashNodeField(props: SplashNodeFieldProps) {
  const { sweepMs = 2800, reducedMotion, className } = props
  const canvasRef = useRef<HTMLCanvasElement>(null)
  // Calls the latest onSweepDone without being a dependency, so a parent that passes a new
  // function on each render doesn't restart the sweep.
  const sweepDone = useEffectEvent(() => props.onSweepDone())

  useEffect(() => {
    const canvas = canvasRef.current
    const context = canvas?.getContext("2d")
    // Without a drawing the sign-in must not wait for a sweep that never ends.
    if (!canvas || !context) return after(REDUCED_HOLD_MS, sweepDone)
    // The prop wins even when it is false; the system's setting counts only when the prop is left
    // out.
    return (reducedMotion ?? hostPrefersReducedMotion())
      ? showStill(canvas, context, sweepDone)
      : runSweep(canvas, context, sweepMs, sweepDone)
  }, [sweepMs, reducedMotion])

  return (
    // biome-ignore lint/a11y/noAriaHiddenOnFocusable: a canvas without a tabIndex takes no focus.
    <canvas
      ref={canvasRef}
      aria-hidden="true"
      data-testid="splash-nodefield"
      className={clsx("block size-full", className)}
    />
  )
}

function after(ms: number, run: () => void) {
  const timer = setTimeout(run, ms)
  return () => clearTimeout(timer)
}

function showStill(
  canvas: HTMLCanvasElement,
  context: CanvasRenderingContext2D,
  onDone: () => void,
) {
  const nodes = createSplashNodes()
  const ptr = { x: -0.1, y: 0.5, energy: 0 }
  // Drawing happens in the callback because resizing a canvas erases it, and no loop would paint
  // it again.
  const stopFitting = keepFitted(canvas, context, (size) =>
    drawSplashFrame(context, nodes, {
      ...size,
      ptr,
      energy: 0.16,
      dt: 16,
      time: 0,
      prefersReduced: true,
    }),
  )
  const cancelHold = after(REDUCED_HOLD_MS, onDone)
  return () => {
    cancelHold()
    stopFitting()
  }
}

function runSweep(
  canvas: HTMLCanvasElement,
  context: CanvasRenderingContext2D,
  sweepMs: number,
  onDone: () => void,
) {
  const nodes = createSplashNodes()
  // Only a placeholder: keepFitted calls back before it returns, so the first frame already has
  // the real size.
  let size = { w: 1, h: 1 }
  const stopFitting = keepFitted(canvas, context, (fitted) => {
    size = fitted
  })
  let start: number | undefined
  let previous: number | undefined
  let energy = 0.35
  let done = false

  let request = requestAnimationFrame(function draw(time) {
    start ??= time
    // The first frame has no predecessor, so its 0 becomes 16. A pause of 2000 ms in a background
    // tab counts as 48, which keeps the nodes from jumping.
    const dt = Math.min(48, time - (previous ?? time)) || 16
    previous = time
    const ptr = sweepPointer(time - start, sweepMs)
    // Moves a small part of the way to the target each frame. From 0.35 towards 1 with a dt of 16,
    // the step is 0.65 * 0.048, which gives about 0.381.
    energy += ((ptr.energy > 0 ? 1 : 0.4) - energy) * Math.min(1, 0.003 * dt)
    drawSplashFrame(context, nodes, { ...size, ptr, energy, dt, time, prefersReduced: false })
    // The flag makes this report happen once. The loop itself runs on until cleanup, so the nodes
    // keep moving while the splash fades.
    if (!done && time - start >= sweepMs) {
      done = true
      onDone()
    }
    request = requestAnimationFrame(draw)
  })

  // The variable holds the id of the latest requested frame, so cancelling it ends the loop.
  return () => {
    cancelAnimationFrame(request)
    stopFitting()
  }
}

/** Sizes the canvas to its box, in device pixels, so that drawing happens in CSS pixels. */
function keepFitted(
  canvas: HTMLCanvasElement,
  context: CanvasRenderingContext2D,
  onFitted: (size: { w: number; h: number }) => void,
) {
  const resize = () => {
    const w = Math.max(1, canvas.clientWidth)
    const h = Math.max(1, canvas.clientHeight)
    // Capped to limit the pixels to paint: at a ratio of 3, a box 300 wide gets 600 device pixels,
    // not 900.
    const ratio = Math.min(2, window.devicePixelRatio || 1)
    canvas.width = Math.round(w * ratio)
    canvas.height = Math.round(h * ratio)
    // Setting the width or height resets the context's transform, so the scale must be set after
    // both, on each resize.
    context.setTransform(ratio, 0, 0, ratio, 0, 0)
    onFitted({ w, h })
  }
  resize()
  const observer = new ResizeObserver(resize)
  observer.observe(canvas)
  return () => observer.disconnect()
}
