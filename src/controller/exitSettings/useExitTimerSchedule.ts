import { useQueryClient } from "@tanstack/react-query"
import { useCallback, useEffect, useLayoutEffect, useMemo } from "react"
import { type ExitTimer, parseExitTimerSchedule, timerForSave } from "@/controller/fields"
import { setpointKey } from "@/controller/setpoint"
import {
  adoptReport,
  confirmSaved,
  displayedStatus,
  editedSlots,
  editTimer,
  isEdited,
  UNKNOWN_SCHEDULE,
} from "./model/scheduleDraft"
import { draftOf, isInFlight } from "./scheduleDrafts"
import { sendSchedule, useSchedulesInFlight } from "./scheduleSaves"

/** The schedule of one exit; mount it anew for another exit or device. */
export function useExitTimerSchedule(
  deviceId: string,
  exitNum: number,
  source: Readonly<Record<string, unknown>> | undefined,
) {
  const key = `${deviceId}:${exitNum}`
  const store = draftOf(key)
  const state = store()
  const cache = useQueryClient()
  const isSaving = useSchedulesInFlight(({ keys }) => keys.has(key))
  const reported = useMemo(() => parseExitTimerSchedule(source, exitNum), [source, exitNum])

  useLayoutEffect(() => {
    // Without edits there is nothing to keep, and the controller may have been changed since.
    if (!isEdited(store.getState()) && !isInFlight(key)) store.setState(UNKNOWN_SCHEDULE)
  }, [store, key])
  useEffect(() => {
    store.setState((now) => adoptReport(now, reported, isSaving))
  }, [store, reported, isSaving])

  const patchTimer = useCallback(
    (slot: number, change: Partial<ExitTimer>) =>
      store.setState((now) => editTimer(now, slot, change)),
    [store],
  )

  async function save(): Promise<boolean> {
    const { draft, baseline } = store.getState()
    if (!reported || isInFlight(key) || !draft || !baseline) return false
    const timers = draft.map(timerForSave)
    const edited = editedSlots(store.getState())
    store.setState({ phase: "sending" })
    const applied = await sendSchedule(key, {
      deviceId,
      exitNum,
      timers,
      editedSlots: edited,
      onSent: () => store.setState({ phase: "pending" }),
    })
    store.setState((now) => (applied ? confirmSaved(now, timers) : { ...now, phase: "error" }))
    void cache.invalidateQueries({ queryKey: setpointKey(deviceId) })
    return applied
  }

  return {
    draft: state.draft,
    status: displayedStatus(state, reported !== undefined, isSaving),
    patchTimer,
    deleteTimer: (slot: number) => patchTimer(slot, { enabled: false }),
    save,
  }
}
