import { type KeyboardEvent, useEffect, useRef } from "react"

/** Takes the focus into an opened drawer, gives it back afterwards, and closes it on Escape. */
export function useDrawerFocus(open: boolean, onClose: () => void) {
  const ref = useRef<HTMLElement>(null)
  const opener = useRef<Element>(null)
  useEffect(() => {
    if (!open) return
    // An effect that runs again finds the focus already inside.
    if (!ref.current?.contains(document.activeElement)) opener.current = document.activeElement
    ref.current?.focus()
    return () => {
      if (opener.current instanceof HTMLElement) opener.current.focus()
    }
  }, [open])
  return {
    ref,
    tabIndex: -1,
    onKeyDown: (event: KeyboardEvent) => {
      if (event.key === "Escape" && !event.defaultPrevented) onClose()
    },
  }
}
