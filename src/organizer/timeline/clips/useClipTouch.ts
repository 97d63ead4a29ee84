import { type MouseEvent, useEffect, useEffectEvent, useMemo, useRef, useState } from "react"
import { alsoByMouse, type Finger, type FingerEvent, type FingerHandlers } from "./alsoByMouse"
import {
  type ClipInput,
  type ClipTouch,
  HOLD_MS,
  isMoved,
  NO_TOUCH,
  nextClipTouch,
} from "./model/clipTouch"
import { scrollAtEdge } from "./scrollAtEdge"

export interface HeldClip {
  itemId: string
  touch: ClipTouch
}

const NOTHING: HeldClip = { itemId: "", touch: NO_TOUCH }

/** One finger on one clip: holding picks it up, and its lower edge stretches it. */
export function useClipTouch(onDrop: (held: HeldClip) => void) {
  const [held, setHeld] = useState(NOTHING)
  const latest = useRef(held)
  const finger = useRef<{ clip: HTMLElement; at: Finger }>(null)
  const wasMoved = useRef(false)
  const isMoving = "deltaPx" in held.touch && held.touch.deltaPx !== 0

  const step = (input: ClipInput) => {
    const touch = nextClipTouch(latest.current.touch, input)
    if (touch === latest.current.touch) return
    latest.current = { ...latest.current, touch }
    setHeld(latest.current)
  }
  const pickUp = useEffectEvent(() => step({ type: "held" }))
  const putBack = useEffectEvent(() => step({ type: "end" }))
  const followScroll = useEffectEvent(() => {
    if (!finger.current) return
    const { clip, at } = finger.current
    if (scrollAtEdge(clip, at.clientY)) step({ type: "move", at: fromClip(clip, at) })
  })

  useEffect(() => {
    if (held.touch.kind !== "pressed") return
    const timer = setTimeout(pickUp, HOLD_MS)
    return () => clearTimeout(timer)
  }, [held.touch.kind])

  useEffect(() => {
    if (!isMoving) return
    let frame = requestAnimationFrame(function follow() {
      followScroll()
      frame = requestAnimationFrame(follow)
    })
    return () => cancelAnimationFrame(frame)
  }, [isMoving])

  useEffect(() => {
    const onTouchStart = ({ touches }: TouchEvent) => {
      // Two fingers zoom, wherever each of them is.
      if (touches.length > 1) putBack()
    }
    window.addEventListener("touchstart", onTouchStart, { capture: true, passive: true })
    return () => window.removeEventListener("touchstart", onTouchStart, { capture: true })
  }, [])

  const handlers: FingerHandlers = {
    onTouchStart({ currentTarget: clip, touches, byMouse }: FingerEvent) {
      const first = touches[0]
      wasMoved.current = false
      if (!first || touches.length > 1) return step({ type: "end" })
      latest.current = { itemId: clip.dataset.itemId ?? "", touch: NO_TOUCH }
      finger.current = { clip, at: first }
      const aboveBottom = clip.getBoundingClientRect().bottom - first.clientY
      step({ type: "down", at: fromClip(clip, first), aboveBottom, byMouse })
    },
    onTouchMove({ currentTarget: clip, touches }: FingerEvent) {
      const first = touches[0]
      if (!first) return
      finger.current = { clip, at: first }
      step({ type: "move", at: fromClip(clip, first) })
    },
    onTouchEnd() {
      const dropped = latest.current
      wasMoved.current = isMoved(dropped.touch)
      step({ type: "end" })
      if (wasMoved.current) onDrop(dropped)
    },
    // The system takes the finger away, for a call or a gesture of its own: nothing was decided.
    onTouchCancel: () => step({ type: "end" }),
  }
  const current = useRef(handlers)
  current.current = handlers

  return {
    held,
    /** Always the same ones, so that hundreds of clips aren't drawn anew for the one that moves. */
    handlers: useMemo(
      () => ({
        ...alsoByMouse({
          onTouchStart: (event) => current.current.onTouchStart(event),
          onTouchMove: (event) => current.current.onTouchMove(event),
          onTouchEnd: () => current.current.onTouchEnd(),
          onTouchCancel: () => current.current.onTouchCancel(),
        }),
        ref: (clip: HTMLElement | null) =>
          keepFromPanning(clip, () => "deltaPx" in latest.current.touch),
      }),
      [],
    ),
    /** True for the click that only ends a drag. No click follows a finger that drags, so the next may be a key's. */
    endsDrag({ detail }: MouseEvent) {
      const moved = wasMoved.current && detail > 0
      wasMoved.current = false
      return moved
    },
  }
}

export type ClipHandlers = ReturnType<typeof useClipTouch>["handlers"]

/** React's own listeners come too late for that: this one has to be there before the finger. */
function keepFromPanning(clip: HTMLElement | null, isHeld: () => boolean) {
  const onTouchMove = (event: TouchEvent) => {
    if (isHeld()) event.preventDefault()
  }
  clip?.addEventListener("touchmove", onTouchMove, { passive: false })
  return () => clip?.removeEventListener("touchmove", onTouchMove)
}

/** From where the clip is stored: at midnight the lanes begin a day later, and it moves up in them. */
function fromClip(clip: HTMLElement, { clientX, clientY }: Finger) {
  const lanes = clip.offsetParent?.getBoundingClientRect()
  return { x: clientX - (lanes?.left ?? 0), y: clientY - (lanes?.top ?? 0) - clip.offsetTop }
}
