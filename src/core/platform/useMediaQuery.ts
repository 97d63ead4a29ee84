import { useCallback, useMemo, useSyncExternalStore } from "react"

export function useMediaQuery(query: string): boolean {
  const media = useMemo(() => window.matchMedia(query), [query])
  const subscribe = useCallback(
    (changed: () => void) => {
      media.addEventListener("change", changed)
      return () => media.removeEventListener("change", changed)
    },
    [media],
  )
  return useSyncExternalStore(
    subscribe,
    () => media.matches,
    () => false,
  )
}
