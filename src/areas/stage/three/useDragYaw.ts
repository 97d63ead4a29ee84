/*
 * Two hooks that report horizontal drag distance in pixels since the previous report and return
 * whether a drag is going on. Touch has to rest first, so that a swipe can still scroll the page,
 * while the mouse drags from the moment the button goes down. Both keep the newest callback in a
 * ref, so their listeners stay attached across renders.
 */
import { type RefObject, useEffect, useRef, useState } from "react"

const HOLD_MS = 300
const TOLERANCE_PX = 8

type OnDelta = (pixels: number) => void

/** A finger turns the room after resting on it; before that it scrolls the page. */
export function useTouchDragYaw(element: RefObject<HTMLElement | null>, onDelta: OnDelta): boolean {
  const [isDragging, setIsDragging] = useState(false)
  const report = useRef(onDelta)
  report.current = onDelta

  useEffect(() => {
    const target = element.current
    if (!target) return
    let timer: ReturnType<typeof setTimeout> | undefined
    let last: { x: number; y: number } | null = null
    let dragging = false

    function end() {
      clearTimeout(timer)
      last = null
      dragging = false
      setIsDragging(false)
    }
    function start({ touches }: TouchEvent) {
      // Clears what an earlier touch left behind. A second finger therefore also ends a running
      // drag, as the next line then returns.
      end()
      if (touches.length !== 1) return
      last = { x: touches[0]!.clientX, y: touches[0]!.clientY }
      timer = setTimeout(() => {
        dragging = true
        setIsDragging(true)
      }, HOLD_MS)
    }
    function move(event: TouchEvent) {
      const touch = event.touches[0]
      if (!last || !touch) return
      const { clientX: x, clientY: y } = touch
      if (!dragging) {
        // Moving away before the hold is over means scrolling. A shift of 6 pixels on both axes is
        // about 8.5, more than 8, and cancels the timer; smaller trembling is ignored.
        if (Math.hypot(x - last.x, y - last.y) > TOLERANCE_PX) end()
        return
      }
      // Stops the page from scrolling along with the turn; an event that can't be cancelled any
      // more is left alone.
      if (event.cancelable) event.preventDefault()
      report.current(x - last.x)
      last = { x, y }
    }
    function keepMenuAway(event: Event) {
      // A long press would open the context menu in the middle of the hold.
      if (last) event.preventDefault()
    }

    target.addEventListener("touchstart", start, { passive: true })
    // Must not be passive, or `preventDefault` in `move` would have no effect.
    target.addEventListener("touchmove", move, { passive: false })
    target.addEventListener("touchend", end)
    target.addEventListener("touchcancel", end)
    target.addEventListener("contextmenu", keepMenuAway)
    return () => {
      clearTimeout(timer)
      target.removeEventListener("touchstart", start)
      target.removeEventListener("touchmove", move)
      target.removeEventListener("touchend", end)
      target.removeEventListener("touchcancel", end)
      target.removeEventListener("contextmenu", keepMenuAway)
    }
  }, [element])

  return isDragging
}

export function useMouseDragYaw(element: RefObject<HTMLElement | null>, onDelta: OnDelta): boolean {
  const [isDragging, setIsDragging] = useState(false)
  const report = useRef(onDelta)
  report.current = onDelta

  useEffect(() => {
    const target = element.current
    if (!target) return
    let drag: AbortController | undefined

    function start(event: MouseEvent) {
      if (event.button !== 0) return
      // Prevents the browser's own reaction to the press, such as selecting text.
      event.preventDefault()
      // A press whose release never arrived would otherwise leave its window listeners running
      // beside the new ones.
      drag?.abort()
      drag = new AbortController()
      const { signal } = drag
      let x = event.clientX
      setIsDragging(true)
      const move = ({ clientX }: MouseEvent) => {
        report.current(clientX - x)
        x = clientX
      }
      const end = () => {
        drag?.abort()
        setIsDragging(false)
      }
      // Listens on the window so that the drag continues, and ends, outside the element. Aborting
      // the signal removes both listeners.
      window.addEventListener("mousemove", move, { signal })
      window.addEventListener("mouseup", end, { signal })
    }

    target.addEventListener("mousedown", start)
    return () => {
      target.removeEventListener("mousedown", start)
      drag?.abort()
    }
  }, [element])

  return isDragging
}
