import { useLayoutEffect } from "react"
import { create } from "zustand"

const useCovers = create(() => ({ count: 0 }))
const add = (change: number) => useCovers.setState(({ count }) => ({ count: count + change }))

/**
 * For what hides the whole app behind it: the moving pictures there would cost it its frames, and
 * the keyboard has no business there. Afterwards the focus returns to where it was.
 */
export function useCoverApp(active: boolean): void {
  useFocusBack(active)
  useLayoutEffect(() => {
    if (!active) return
    add(1)
    return () => add(-1)
  }, [active])
}

/** Where something has opened that isn't a dialog: closing it gives the focus back, if it was inside. */
export function useFocusBack(active: boolean): void {
  // Before what opens takes the focus.
  useLayoutEffect(() => {
    if (!active) return
    const opener = document.activeElement
    return () => {
      // What lies behind takes the focus again only after this change is drawn.
      requestAnimationFrame(() => {
        const focused = document.activeElement
        const isLost = focused === document.body || !!focused?.closest("[inert]")
        if (isLost && opener instanceof HTMLElement) opener.focus({ preventScroll: true })
      })
    }
  }, [active])
}

export const useIsAppCovered = (): boolean => useCovers(({ count }) => count > 0)
