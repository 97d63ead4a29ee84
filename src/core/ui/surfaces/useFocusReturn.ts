import { useRef } from "react"

/** Gives the focus back when a panel closes that had no trigger to return it to. */
export function useFocusReturn() {
  const before = useRef<Element | null>(null)
  return {
    onOpenAutoFocus: () => {
      before.current = document.activeElement
    },
    onCloseAutoFocus: () => {
      // The headless parts focus their trigger, if any, only after this handler.
      queueMicrotask(() => {
        const isLost = !document.activeElement || document.activeElement === document.body
        if (isLost && before.current instanceof HTMLElement) before.current.focus()
      })
    },
  }
}
