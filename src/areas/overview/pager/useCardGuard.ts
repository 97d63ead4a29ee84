import { type MouseEvent, useMemo, useRef } from "react"
import { DEVICE_HEADING } from "../card/OverviewDeviceCard"
import { RELAY_CONTROLS } from "../card/RelaySwitches"

const IGNORED_MS = 1000

/** Keeps a tap that was meant for the card before from switching or opening the next device. */
export function useCardGuard() {
  const cards = useRef<HTMLElement>(null)
  const movedAt = useRef(Number.NEGATIVE_INFINITY)
  return useMemo(() => {
    const hasJustMoved = () => performance.now() - movedAt.current < IGNORED_MS
    return {
      cards,
      noteMove() {
        movedAt.current = performance.now()
      },
      /** The second counts from when the cards stand still. */
      noteScroll() {
        if (hasJustMoved()) movedAt.current = performance.now()
      },
      onClickCapture(event: MouseEvent) {
        const isOn = (part: string) => (event.target as Element).closest(`[data-testid=${part}]`)
        const isByKeyboard = event.detail === 0
        const acts = isOn(RELAY_CONTROLS) || (isOn(DEVICE_HEADING) && !isByKeyboard)
        if (acts && hasJustMoved()) event.stopPropagation()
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
}
