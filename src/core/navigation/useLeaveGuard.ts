import { useEffect } from "react"
import { useBlocker } from "react-router"

/** Holds back whoever leaves the screen while it has something that isn't saved. */
export function useLeaveGuard(isDirty: boolean) {
  useEffect(() => {
    if (!isDirty) return
    const ask = (event: BeforeUnloadEvent) => {
      event.preventDefault()
      event.returnValue = ""
    }
    window.addEventListener("beforeunload", ask)
    return () => window.removeEventListener("beforeunload", ask)
  }, [isDirty])
  const departure = useBlocker(isDirty)
  const { state, proceed } = departure
  useEffect(() => {
    // Saved while it asked: nothing is left to ask about.
    if (!isDirty && state === "blocked") proceed()
  }, [isDirty, state, proceed])
  return departure
}
