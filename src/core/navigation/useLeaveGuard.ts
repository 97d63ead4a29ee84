import { useEffect } from "react"
import { useBlocker } from "react-router"

/**
 * Holds back whoever leaves the screen while it has something that isn't saved. A function is asked
 * at that moment. `isSaved` tells a screen that has saved from one that has given up. One guard for
 * each screen: the router heeds only the one that was installed last.
 */
export function useLeaveGuard(isDirty: boolean | (() => boolean), isSaved = !isDirty) {
  useEffect(() => {
    if (!isDirty) return
    const ask = (event: BeforeUnloadEvent) => {
      if (typeof isDirty === "function" && !isDirty()) return
      event.preventDefault()
      event.returnValue = ""
    }
    window.addEventListener("beforeunload", ask)
    return () => window.removeEventListener("beforeunload", ask)
  }, [isDirty])
  const departure = useBlocker(isDirty)
  const { state, proceed, reset } = departure
  useEffect(() => {
    if (isDirty || state !== "blocked") return
    // Saved while it asked: nothing is left to ask about. What couldn't be saved has to be seen.
    if (isSaved) proceed()
    else reset()
  }, [isDirty, isSaved, state, proceed, reset])
  return departure
}
