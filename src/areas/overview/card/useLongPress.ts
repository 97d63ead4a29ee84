import { type MouseEvent, type PointerEvent, useEffect, useRef } from "react"

const HOLD_MS = 500
const TOLERANCE_PX = 8

/** `isExempt` names the elements on which a press is no long press. */
export function useLongPress(onLongPress: () => void, isExempt: (target: Element) => boolean) {
  const wasHeld = useRef(false)
  const press = useRef<{ x: number; y: number; timer: ReturnType<typeof setTimeout> } | null>(null)

  function cancel() {
    clearTimeout(press.current?.timer)
    press.current = null
  }

  useEffect(() => () => clearTimeout(press.current?.timer), [])

  return {
    onPointerDown({ button, isPrimary, target, clientX: x, clientY: y }: PointerEvent) {
      cancel()
      wasHeld.current = false
      if (button !== 0 || !isPrimary || (target instanceof Element && isExempt(target))) return
      const hold = () => {
        wasHeld.current = true
        onLongPress()
      }
      press.current = { x, y, timer: setTimeout(hold, HOLD_MS) }
    },
    onPointerMove({ clientX, clientY }: PointerEvent) {
      const start = press.current
      if (start && Math.hypot(clientX - start.x, clientY - start.y) > TOLERANCE_PX) cancel()
    },
    onPointerUp: cancel,
    onPointerLeave: cancel,
    onPointerCancel: cancel,
    /** Lifting the finger after a long press isn't another one; the keyboard sends no detail. */
    onClickCapture(event: MouseEvent) {
      if (wasHeld.current && event.detail > 0) event.stopPropagation()
    },
  }
}
