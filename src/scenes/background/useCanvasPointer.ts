/*
 * Writes the pointer's place and pressed state into a shared record, without causing a render.
 * Mouse and pen arrive as pointer events, fingers as touch events, and both end in the same few
 * writers. Places are in CSS pixels from the parent's top left corner.
 */
import { type RefObject, useEffect } from "react"
import { AWAY, type ScenePointer } from "@/scenes/pictures"

/** Follows the pointer over the canvas's parent: what lies on the canvas takes the events first. */
export function useCanvasPointer(
  canvas: RefObject<HTMLCanvasElement | null>,
  pointer: ScenePointer,
): void {
  useEffect(() => {
    const parent = canvas.current?.parentElement
    if (!parent) return
    const moveTo = ({ clientX, clientY }: { clientX: number; clientY: number }) => {
      // Measured at each event, so the place stays right after the page scrolls or the parent
      // moves.
      const { left, top } = parent.getBoundingClientRect()
      pointer.x = clientX - left
      pointer.y = clientY - top
    }
    const leave = () => {
      pointer.x = AWAY
      pointer.y = AWAY
      pointer.clicking = false
    }
    const touch = ({ touches }: TouchEvent) => {
      if (touches[0]) moveTo(touches[0])
      pointer.clicking = true
    }
    const press = (event: PointerEvent) => {
      moveTo(event)
      pointer.clicking = true
    }
    const release = () => {
      pointer.clicking = false
    }
    // After a touch the host also sends mouse events, which would leave a pointer where no finger is.
    const ofMouse = (react: (event: PointerEvent) => void) => (event: PointerEvent) => {
      if (event.pointerType !== "touch") react(event)
    }

    // One abort removes the whole set of listeners, including those wrapped by `ofMouse`, whose
    // function references are not kept.
    const listening = new AbortController()
    const options = { signal: listening.signal, passive: true }
    parent.addEventListener("pointermove", ofMouse(moveTo), options)
    parent.addEventListener("pointerdown", ofMouse(press), options)
    parent.addEventListener("pointerup", ofMouse(release), options)
    parent.addEventListener("pointerleave", ofMouse(leave), options)
    parent.addEventListener("touchstart", touch, options)
    parent.addEventListener("touchmove", touch, options)
    // A lifted finger hovers nowhere, so the place is cleared too, whereas a mouse release keeps
    // it.
    parent.addEventListener("touchend", leave, options)
    parent.addEventListener("touchcancel", leave, options)
    return () => listening.abort()
  }, [canvas, pointer])
}
