import { useEffect, useEffectEvent, useMemo, useRef, useState } from "react"
import { alsoByMouse, type FingerEvent, type FingerHandlers } from "./alsoByMouse"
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
  const finger = useRef<{ clip: HTMLElement; clientY: number }>(null)
  const wasMoved = useRef(false)
  const isMoving = isMoved(held.touch)

  const step = (input: ClipInput) => {
    const touch = nextClipTouch(latest.current.touch, input)
    if (touch === latest.current.touch) return
    latest.current = { ...latest.current, touch }
    setHeld(latest.current)
  }
  const pickUp = useEffectEvent(() => step({ type: "held" }))
  const followScroll = useEffectEvent(() => {
    if (!finger.current) return
    const { clip, clientY } = finger.current
    if (scrollAtEdge(clip, clientY)) step({ type: "move", y: inLanes(clip, clientY) })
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

  const handlers: FingerHandlers = {
    onTouchStart({ currentTarget: clip, touches, byMouse }: FingerEvent) {
      const first = touches[0]
      wasMoved.current = false
      if (!first || touches.length > 1) return step({ type: "end" })
      latest.current = { itemId: clip.dataset.itemId ?? "", touch: NO_TOUCH }
      finger.current = { clip, clientY: first.clientY }
      const aboveBottom = clip.getBoundingClientRect().bottom - first.clientY
      step({ type: "down", y: inLanes(clip, first.clientY), aboveBottom, byMouse })
    },
    onTouchMove({ currentTarget: clip, touches }: FingerEvent) {
      const first = touches[0]
      if (!first) return
      finger.current = { clip, clientY: first.clientY }
      step({ type: "move", y: inLanes(clip, first.clientY) })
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
      () =>
        alsoByMouse({
          onTouchStart: (event) => current.current.onTouchStart(event),
          onTouchMove: (event) => current.current.onTouchMove(event),
          onTouchEnd: () => current.current.onTouchEnd(),
          onTouchCancel: () => current.current.onTouchCancel(),
        }),
      [],
    ),
    /** True for the click that only ends a drag. */
    endsDrag() {
      const moved = wasMoved.current
      wasMoved.current = false
      return moved
    },
  }
}

const inLanes = (clip: HTMLElement, clientY: number) =>
  clientY - (clip.offsetParent?.getBoundingClientRect().top ?? 0)
