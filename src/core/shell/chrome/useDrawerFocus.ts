import { type KeyboardEvent, useEffect, useRef } from "react"

/** Takes the focus into an opened drawer, gives it back afterwards, and closes it on Escape. */
export function useDrawerFocus(open: boolean, onClose: () => void) {
  const ref = useRef<HTMLElement>(null)
  useEffect(() => {
    if (!open) return
    const before = document.activeElement
    ref.current?.focus()
    return () => {
      if (before instanceof HTMLElement && before.isConnected) before.focus()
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
