import { useSyncExternalStore } from "react"
import { useMediaQuery } from "@/core/platform"
import { decoration } from "@/scenes/decoration"
import type { TabBackgroundCanvasProps } from "./TabBackgroundCanvas"

const Canvas = decoration<TabBackgroundCanvasProps>(() =>
  import("./TabBackgroundCanvas").then((module) => module.TabBackgroundCanvas),
)

/** Its parent must not scroll, and must also hold the content: the pointer is followed over it. */
export function TabBackground(props: TabBackgroundCanvasProps & { enabled?: boolean }) {
  const { enabled = true, ...canvas } = props
  const isVisible = useBackgroundVisible()
  if (!enabled || !isVisible) return null
  return <Canvas {...canvas} />
}

function useBackgroundVisible(): boolean {
  const isShown = useSyncExternalStore(watchVisibility, () => document.visibilityState !== "hidden")
  return !useMediaQuery("(prefers-reduced-motion: reduce)") && isShown
}

function watchVisibility(changed: () => void) {
  document.addEventListener("visibilitychange", changed)
  return () => document.removeEventListener("visibilitychange", changed)
}

/** What a preview tool wants instead of the shell's own decision; nothing asks in this build. */
export function getTabBackgroundOverride(): boolean | null {
  return null
}
