import { useEffect } from "react"
import { type Location, useBlocker } from "react-router"
import { askUnsaved, type LeaveGuard, leaveGuards, useUnsavedStore } from "./unsaved"

/** For the frame: the router heeds only one blocker. */
export function useGuardedRouter(): void {
  const blocker = useBlocker(
    ({ currentLocation, nextLocation }) =>
      addressOf(currentLocation) !== addressOf(nextLocation) && isAnythingUnsaved(),
  )
  useEffect(() => {
    if (blocker.state === "blocked") askToLeave(blocker.proceed)
  }, [blocker])
  useEffect(() => {
    window.addEventListener("beforeunload", holdPage)
    return () => window.removeEventListener("beforeunload", holdPage)
  }, [])
}

/** Only another address draws another screen, or another tab of one. */
const addressOf = ({ pathname, search }: Location) => pathname + search

const unsavedGuards = () => [...leaveGuards].filter((guard) => guard.isUnsaved())
const isAnythingUnsaved = () => unsavedGuards().length > 0 || useUnsavedStore.getState().forms > 0

/** Asks whoever closes a screen that has no address of its own what the way back would ask. */
export const askToLeave = (leave: () => void) => askInTurn(unsavedGuards(), leave)

function askInTurn([guard, ...others]: LeaveGuard[], leave: () => void) {
  if (!guard) return askUnsaved(leave)
  let isAnswered = false
  guard.ask(() => {
    if (isAnswered) return
    isAnswered = true
    askInTurn(others, leave)
  })
}

function holdPage(event: BeforeUnloadEvent) {
  if (!isAnythingUnsaved()) return
  event.preventDefault()
  event.returnValue = ""
}
