import { useEffect, useRef } from "react"
import { type Blocker, type BlockerFunction, useBlocker } from "react-router"
import { create } from "zustand"

type BlockerBlocked = Extract<Blocker, { state: "blocked" }>

interface Guard {
  isDirty(): boolean
}

interface Departure {
  state: "unblocked" | "blocked"
  /** Either of them answers once: what is called after it does nothing. */
  proceed?(): void
  reset?(): void
}

const NONE: Departure = { state: "unblocked" }

/** What is open, the last one opened at the end. */
const guards: Guard[] = []
const NOBODY: { guard?: Guard; departure: Departure } = { guard: undefined, departure: NONE }
const useAsked = create(() => NOBODY)

/**
 * Holds back whoever leaves the screen while it has something that isn't saved. A function is asked
 * at that moment. `isSaved` tells a screen that has saved from one that has given up.
 */
export function useLeaveGuard(isDirty: boolean | (() => boolean), isSaved = !isDirty): Departure {
  const latest = useRef(isDirty)
  latest.current = isDirty
  const own = useRef<Guard>(null)
  useEffect(() => {
    const guard = {
      isDirty: () => (typeof latest.current === "function" ? latest.current() : latest.current),
    }
    own.current = guard
    guards.push(guard)
    return () => {
      guards.splice(guards.indexOf(guard), 1)
      const asked = useAsked.getState()
      if (asked.guard === guard) asked.departure.reset?.()
    }
  }, [])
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
  const departure = useAsked((asked) => (asked.guard === own.current ? asked.departure : NONE))
  useEffect(() => {
    if (isDirty) return
    // Saved while it asked: nothing is left to ask about. What couldn't be saved has to be seen.
    if (isSaved) departure.proceed?.()
    else departure.reset?.()
  }, [isDirty, isSaved, departure])
  return departure
}

/** The router heeds only one blocker. This one, in the frame, lets all that is open ask in its turn. */
export function useGuardedRouter(): void {
  const blocker = useBlocker(isHeldBack)
  useEffect(() => {
    if (blocker.state !== "blocked") return
    askNext(blocker, [])
    return () => useAsked.setState(NOBODY)
  }, [blocker])
}

/** What changes at the same address, as a tab does, leaves the forms open. */
const isHeldBack: BlockerFunction = ({ currentLocation, nextLocation }) =>
  currentLocation.pathname !== nextLocation.pathname && guards.some((guard) => guard.isDirty())

function askNext(blocker: BlockerBlocked, agreed: Guard[]) {
  const guard = guards.findLast((one) => !agreed.includes(one) && one.isDirty())
  if (!guard) return blocker.proceed()
  let isAnswered = false
  const answer = (go: () => void) => () => {
    if (isAnswered) return
    isAnswered = true
    useAsked.setState(NOBODY)
    go()
  }
  const departure: Departure = {
    state: "blocked",
    proceed: answer(() => askNext(blocker, [...agreed, guard])),
    reset: answer(() => blocker.reset()),
  }
  useAsked.setState({ guard, departure })
}
