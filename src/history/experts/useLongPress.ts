import { type MouseEvent, useEffect, useRef } from "react"

const LONG_PRESS_MS = 600

/** A click opens, unless the press before it was a long one. */
export function useLongPress(onLongPress: () => void, onClick: () => void) {
  const timer = useRef(0)
  const wasLong = useRef(false)
  const cancel = () => window.clearTimeout(timer.current)
  useEffect(() => () => window.clearTimeout(timer.current), [])

  return {
    onPointerDown() {
      cancel()
      wasLong.current = false
      timer.current = window.setTimeout(() => {
        wasLong.current = true
        onLongPress()
      }, LONG_PRESS_MS)
    },
    onPointerUp: cancel,
    onPointerLeave: cancel,
    onPointerCancel: cancel,
    // The phone's own menu for a long press would cover the question.
    onContextMenu: (event: MouseEvent) => event.preventDefault(),
    onClick({ detail }: MouseEvent) {
      const isFromKeyboard = detail === 0
      if (isFromKeyboard || !wasLong.current) onClick()
      wasLong.current = false
    },
  }
}
