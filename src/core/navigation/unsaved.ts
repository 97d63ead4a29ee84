import { useEffect, useLayoutEffect, useRef, useState } from "react"
import { create } from "zustand"
import { useLayoutMode } from "@/core/platform"

interface Unsaved {
  /** How many forms hold something that isn't saved. */
  forms: number
  /** What the user is about to do, and would lose it by. */
  goOn?: () => void
}

export const useUnsavedStore = create<Unsaved>(() => ({ forms: 0 }))

/**
 * A form says with it that it holds something unsaved: whoever leaves the screen is asked first. So
 * is who closes the form through what it returns, but not for what lies under it.
 */
export function useUnsaved(isUnsaved: boolean): (close: () => void) => void {
  // Not later: the form may be left by what saves it.
  useLayoutEffect(() => {
    if (!isUnsaved) return
    const count = (by: number) => useUnsavedStore.setState(({ forms }) => ({ forms: forms + by }))
    count(1)
    return () => count(-1)
  }, [isUnsaved])
  return isUnsaved ? askUnsaved : (close) => close()
}

/** Calls `goOn` at once, or when the user has agreed to lose what is typed. */
export function askUnsaved(goOn: () => void): void {
  if (useUnsavedStore.getState().forms === 0) goOn()
  else useUnsavedStore.setState({ goOn })
}

/** For a screen that begins anew in its other layout: turned while something is typed, it waits. */
export function useScreenLayout(): ReturnType<typeof useLayoutMode> {
  const wanted = useLayoutMode()
  const isUnsaved = useUnsavedStore(({ forms }) => forms > 0)
  const [layout, setLayout] = useState(wanted)
  if (layout !== wanted && !isUnsaved) setLayout(wanted)
  return layout
}

export interface LeaveGuard {
  /** Asked at the moment of leaving. */
  isUnsaved(): boolean
  /** Calls `leave` when the user has agreed, or nothing is left to lose. */
  ask(leave: () => void): void
}

export const leaveGuards = new Set<LeaveGuard>()

/** For a screen that has more to say than that something isn't saved. */
export function useLeaveGuard(guard: LeaveGuard): void {
  const latest = useRef(guard)
  latest.current = guard
  useEffect(() => {
    const own: LeaveGuard = {
      isUnsaved: () => latest.current.isUnsaved(),
      ask: (leave) => latest.current.ask(leave),
    }
    leaveGuards.add(own)
    return () => void leaveGuards.delete(own)
  }, [])
}
