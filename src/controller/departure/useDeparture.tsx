import { useCallback, useEffect, useState } from "react"
import type { DashboardTabId } from "@/controller/panel"
import { DepartureDialog } from "./DepartureDialog"
import { isTabDirty, useHasTabFailed, whenTabIsClean } from "./tabDirty"

/** Asks before a tab with an unsaved change is left; `deviceId` is absent when nothing can be lost. */
export function useDeparture(deviceId: string | undefined, tab: DashboardTabId) {
  const [goOn, setGoOn] = useState<() => void>()

  const hasFailed = useHasTabFailed(deviceId, tab)

  const request = useCallback(
    (leave: () => void) => {
      if (deviceId && isTabDirty(deviceId, tab)) setGoOn(() => leave)
      else leave()
    },
    [deviceId, tab],
  )
  const leave = useCallback(() => {
    setGoOn(undefined)
    goOn?.()
  }, [goOn])

  useEffect(() => {
    // Saved while it asked: nothing is left to ask about.
    if (goOn && deviceId) return whenTabIsClean(deviceId, tab, leave)
  }, [goOn, deviceId, tab, leave])

  const dialog = (
    <DepartureDialog
      open={goOn !== undefined}
      hasFailed={hasFailed}
      onWait={() => setGoOn(undefined)}
      onContinue={leave}
    />
  )
  return { request, dialog }
}
