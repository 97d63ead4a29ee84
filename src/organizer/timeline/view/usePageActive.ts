import { useSyncExternalStore } from "react"
import { useAppForeground } from "@/core/platform"

function onVisibility(listener: () => void) {
  document.addEventListener("visibilitychange", listener)
  return () => document.removeEventListener("visibilitychange", listener)
}

/** True while somebody can see the page. */
export function usePageActive(): boolean {
  const visible = useSyncExternalStore(onVisibility, () => !document.hidden)
  const foreground = useAppForeground()
  return visible && foreground
}
