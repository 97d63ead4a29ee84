import type { PointerEvent } from "react"

export interface Finger {
  clientX: number
  clientY: number
}

/** As much of a touch event as clips and handles look at. */
export interface FingerEvent {
  currentTarget: HTMLElement
  touches: ArrayLike<Finger>
  byMouse?: boolean
}

export interface FingerHandlers {
  onTouchStart: (event: FingerEvent) => void
  onTouchMove: (event: FingerEvent) => void
  onTouchEnd: () => void
  onTouchCancel: () => void
}

/** Lets the mouse do what one finger does. */
export function alsoByMouse(handlers: FingerHandlers) {
  const isHeld = ({ currentTarget, pointerId, pointerType }: PointerEvent<HTMLElement>) =>
    pointerType === "mouse" && currentTarget.hasPointerCapture(pointerId)
  const asFinger = (event: PointerEvent<HTMLElement>): FingerEvent => ({
    currentTarget: event.currentTarget,
    touches: [event],
    byMouse: true,
  })
  return {
    ...handlers,
    onPointerDown(event: PointerEvent<HTMLElement>) {
      if (event.pointerType !== "mouse" || event.button !== 0) return
      event.currentTarget.setPointerCapture(event.pointerId)
      handlers.onTouchStart(asFinger(event))
    },
    onPointerMove: (event: PointerEvent<HTMLElement>) =>
      isHeld(event) && handlers.onTouchMove(asFinger(event)),
    onPointerUp: (event: PointerEvent<HTMLElement>) => isHeld(event) && handlers.onTouchEnd(),
    onPointerCancel: (event: PointerEvent<HTMLElement>) =>
      isHeld(event) && handlers.onTouchCancel(),
  }
}
