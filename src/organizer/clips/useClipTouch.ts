/*
 * Turns the touch events of one clip into steps of `nextClipTouch` and gives the last moving state
 * to `onDrop`. Each input goes through `step`, which keeps the result in a ref as well as in
 * state, so that handlers read the newest value before React renders again. Two effects add what
 * no touch event brings: a timer for the hold, and a frame loop that scrolls while the clip is
 * moved or resized.
 */
import { type TouchEvent, useEffect, useEffectEvent, useRef, useState } from "react"
import { type ClipInput, type ClipTouch, HOLD_MS, NO_TOUCH, nextClipTouch } from "./model/clipTouch"
import { scrollAtEdge } from "./scrollAtEdge"

interface ClipTouchInput {
  /** Off while the clip only opens. */
  enabled: boolean
  onDrop: (touch: ClipTouch) => void
}

/** Holding a clip picks it up, and its lower edge stretches it. */
export function useClipTouch({ enabled, onDrop }: ClipTouchInput) {
  const [touch, setTouch] = useState(NO_TOUCH)
  const latest = useRef(touch)
  const finger = useRef<{ clip: HTMLElement; clientY: number }>(null)
  // Outlives the touch: set when it ends, then read and cleared by the first `endsDrag` call.
  const wasMoved = useRef(false)
  const isMoved = isMoving(touch)

  function step(input: ClipInput): ClipTouch {
    latest.current = nextClipTouch(latest.current, input)
    setTouch(latest.current)
    return latest.current
  }
  const pickUp = useEffectEvent(() => step({ type: "held" }))
  const followScroll = useEffectEvent(() => {
    if (!finger.current) return
    const { clip, clientY } = finger.current
    // A resting finger sends no events, yet scrolling shifts the lanes beneath it, so the same
    // `clientY` gives a new `y`.
    if (scrollAtEdge(clip, clientY)) step({ type: "move", y: inLanes(clip, clientY) })
  })

  useEffect(() => {
    if (touch.kind !== "pressed") return
    const timer = setTimeout(pickUp, HOLD_MS)
    // Any change of kind clears the timer, so a finger lifted before `HOLD_MS` picks nothing up.
    return () => clearTimeout(timer)
  }, [touch.kind])

  useEffect(() => {
    if (!isMoved) return
    let frame = requestAnimationFrame(function follow() {
      followScroll()
      frame = requestAnimationFrame(follow)
    })
    return () => cancelAnimationFrame(frame)
  }, [isMoved])

  const handlers = {
    onTouchStart({ currentTarget: clip, touches }: TouchEvent<HTMLElement>) {
      const first = touches[0]
      wasMoved.current = false
      // A second finger ends the touch without a drop.
      if (!first || touches.length > 1) return void step({ type: "end" })
      const aboveBottom = clip.getBoundingClientRect().bottom - first.clientY
      finger.current = { clip, clientY: first.clientY }
      step({ type: "down", y: inLanes(clip, first.clientY), aboveBottom })
    },
    onTouchMove({ currentTarget: clip, touches }: TouchEvent<HTMLElement>) {
      const first = touches[0]
      if (!first) return
      finger.current = { clip, clientY: first.clientY }
      step({ type: "move", y: inLanes(clip, first.clientY) })
    },
    onTouchEnd() {
      // Read before the "end" step replaces it.
      const dropped = latest.current
      wasMoved.current = isMoving(dropped)
      step({ type: "end" })
      if (isMoving(dropped)) onDrop(dropped)
    },
    // The system takes the finger away, for a call or a gesture of its own: nothing was decided.
    onTouchCancel: () => void step({ type: "end" }),
  }

  return {
    touch,
    handlers: enabled ? handlers : {},
    /** True for the click that only ends a drag. */
    endsDrag() {
      const moved = wasMoved.current
      wasMoved.current = false
      return moved
    },
  }
}

const isMoving = ({ kind }: ClipTouch) => kind === "dragging" || kind === "resizing"

/**
 * Measured from the offset parent: with its top at -120, a finger at 300 gives 420.
 */
const inLanes = (clip: HTMLElement, clientY: number) =>
  clientY - (clip.offsetParent?.getBoundingClientRect().top ?? 0)
