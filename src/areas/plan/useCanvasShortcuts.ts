/*
 * Runs the plan's action for a shortcut key pressed anywhere in the window, except on the native
 * runtime. One listener serves the whole life of the component and reaches the current actions
 * through a ref.
 */
import { useEffect, useRef } from "react"
import { isNativeRuntime } from "@/core/platform"
import { type Shortcut, shortcutOf } from "./model/shortcuts"

/**
 * Sliders are left out of this list, so shortcuts still work while one has the focus.
 */
const TYPED_INTO = "input:not([type=range]), textarea, select"

export function useCanvasShortcuts(actions: Record<Shortcut, () => void>): void {
  const latest = useRef(actions)
  // Without a dependency list this runs after each render; otherwise the listener would go on
  // calling the actions of the first one.
  useEffect(() => {
    latest.current = actions
  })
  useEffect(() => {
    if (isNativeRuntime()) return
    const press = (event: KeyboardEvent) => {
      if (event.target instanceof Element && event.target.matches(TYPED_INTO)) return
      const shortcut = shortcutOf(event)
      if (!shortcut) return
      event.preventDefault()
      latest.current[shortcut]()
    }
    window.addEventListener("keydown", press)
    return () => window.removeEventListener("keydown", press)
  }, [])
}
