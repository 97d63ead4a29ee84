import { type FocusEvent, useRef } from "react"

/** Gives the focus back when a panel closes that had no trigger to return it to. */
export function useFocusReturn() {
  const before = useRef<Element | null>(null)
  return {
    onOpenAutoFocus: () => {
      before.current = document.activeElement
    },
    // A field with `autoFocus` has the focus before the panel could ask who had it.
    onFocus: ({ currentTarget, relatedTarget }: FocusEvent) => {
      if (!currentTarget.contains(relatedTarget)) before.current ??= relatedTarget
    },
    onCloseAutoFocus: (event: Event) => {
      const opener = before.current
      before.current = null
      // What the panel led to, such as the assistant, has the focus already.
      if (hasMovedOn()) return event.preventDefault()
      // The headless parts focus their trigger, if any, only after this handler.
      queueMicrotask(() => {
        const isLost = !document.activeElement || document.activeElement === document.body
        if (isLost) focusAgain(opener)
      })
    },
  }
}

function hasMovedOn() {
  const focused = document.activeElement
  return !!focused && focused !== document.body && !focused.matches("[role=dialog]")
}

/** What opened the panel may be gone, such as the row that it deleted: then the screen around it. */
function focusAgain(opener: Element | null) {
  if (opener instanceof HTMLElement && opener.isConnected && opener !== document.body) {
    return opener.focus()
  }
  const screen = [
    ...document.querySelectorAll<HTMLElement>("[role=dialog][data-state=open], main"),
  ].at(-1)
  if (!screen) return
  if (!screen.hasAttribute("tabindex")) {
    screen.tabIndex = -1
    screen.style.outline = "none"
  }
  screen.focus({ preventScroll: true })
}
