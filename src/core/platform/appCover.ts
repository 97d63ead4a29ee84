import { useLayoutEffect } from "react"
import { create } from "zustand"
import { useFocusBack } from "./focusBack"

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

export const useIsAppCovered = (): boolean => useCovers(({ count }) => count > 0)
