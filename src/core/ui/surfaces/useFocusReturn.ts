import { type FocusEvent, useRef } from "react"
import { giveFocusBack } from "@/core/platform"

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
    onCloseAutoFocus: () => {
      const opener = before.current
      before.current = null
      // The headless parts focus their trigger, if any, only after this handler.
      queueMicrotask(() => {
        const isLost = !document.activeElement || document.activeElement === document.body
        if (isLost) giveFocusBack(opener)
      })
    },
  }
}
