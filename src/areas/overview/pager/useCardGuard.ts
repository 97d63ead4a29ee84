import { type MouseEvent, type PointerEvent, useEffect, useMemo, useRef } from "react"
import { DEVICE_HEADING } from "../card/OverviewDeviceCard"
import { RELAY_CONTROLS } from "../card/RelaySwitches"

const IGNORED_MS = 1000

/**
 * Keeps a tap that was meant for the card before from switching or opening the next device, until
 * the next one has been drawn and has stood still for a second.
 */
export function useCardGuard(page: number, device: string | undefined) {
  const cards = useRef<HTMLElement>(null)
  const guard = useMemo(() => {
    let movedAt = Number.NEGATIVE_INFINITY
    // On a busy machine the next card may be scrolled to and drawn more than a second later.
    let movesByItself = false
    let pressedAt: number | undefined
    const isJustAfterMove = (time: number) => time - movedAt < IGNORED_MS
    return {
      cards,
      noteMove() {
        movesByItself = true
        movedAt = performance.now()
      },
      noteProgress() {
        if (movesByItself) movedAt = performance.now()
      },
      /** Whoever moves the cards knows which one comes. */
      noteOwnMove() {
        movesByItself = false
        pressedAt = undefined
      },
      onPointerDownCapture({ timeStamp }: PointerEvent) {
        pressedAt = timeStamp
      },
      onClickCapture(event: MouseEvent) {
        const isOn = (part: string) => (event.target as Element).closest(`[data-testid=${part}]`)
        const isByKeyboard = event.detail === 0
        const acts = isOn(RELAY_CONTROLS) || (isOn(DEVICE_HEADING) && !isByKeyboard)
        // The press may have waited for a busy page: what counts is when the finger came down.
        const time = pressedAt ?? event.timeStamp
        pressedAt = undefined
        if (acts && isJustAfterMove(time)) event.stopPropagation()
      },
      isInUse(): boolean {
        const element = cards.current
        if (!element) return false
        // An open sheet hides everything behind it from screen readers.
        if (element.closest('[aria-hidden="true"]')) return true
        // A phone goes on hovering where it was last tapped.
        const isUnderMouse = matchMedia("(hover: hover)").matches && element.matches(":hover")
        // The outcome of a command would be told beside another device's switches.
        const isInUse = element.querySelector(":focus-visible, [role=switch][aria-busy=true]")
        return isUnderMouse || element.matches(":active") || isInUse !== null
      },
    }
  }, [])

  const drawn = useRef({ page, device })
  useEffect(() => {
    const before = drawn.current
    drawn.current = { page, device }
    // A device that came or went has put another one in this one's place.
    if (before.page === page && before.device !== device) guard.noteMove()
    else guard.noteProgress()
  }, [guard, page, device])
  return guard
}
