import { useEffect } from "react"
import { create } from "zustand"

const useCovers = create(() => ({ count: 0 }))
const add = (change: number) => useCovers.setState(({ count }) => ({ count: count + change }))

/** For what hides the whole app behind it: the moving pictures there would cost it its frames. */
export function useCoverApp(active: boolean): void {
  useEffect(() => {
    if (!active) return
    add(1)
    return () => add(-1)
  }, [active])
}

export const useIsAppCovered = (): boolean => useCovers(({ count }) => count > 0)
