import { useCallback, useEffect, useMemo, useRef, useState } from "react"
import { type ExitTimer, parseExitTimerSchedule, timerForSave } from "@/controller/fields"
import {
  adoptReport,
  confirmSaved,
  displayedStatus,
  editedSlots,
  editTimer,
  UNKNOWN_SCHEDULE,
} from "./model/scheduleDraft"
import { sendSchedule, useSchedulesInFlight } from "./scheduleSaves"

/** The schedule of one exit; mount it anew for another exit or device. */
export function useExitTimerSchedule(
  deviceId: string,
  exitNum: number,
  source: Readonly<Record<string, unknown>> | undefined,
) {
  const key = `${deviceId}:${exitNum}`
  const [state, setState] = useState(UNKNOWN_SCHEDULE)
  const isSaving = useSchedulesInFlight(({ keys }) => keys.has(key))
  const reported = useMemo(() => parseExitTimerSchedule(source, exitNum), [source, exitNum])

  useEffect(() => {
    setState((now) => adoptReport(now, reported, isSaving))
  }, [reported, isSaving])

  const isGone = useRef(false)
  useEffect(() => {
    isGone.current = false
    return () => {
      isGone.current = true
    }
  }, [])

  const patchTimer = useCallback(
    (slot: number, change: Partial<ExitTimer>) => setState((now) => editTimer(now, slot, change)),
    [],
  )

  async function save(): Promise<boolean> {
    const { draft, baseline } = state
    const busy = useSchedulesInFlight.getState().keys.has(key)
    if (!reported || busy || !draft || !baseline) return false
    const timers = draft.map(timerForSave)
    setState((now) => ({ ...now, phase: "sending" }))
    const applied = await sendSchedule(key, {
      deviceId,
      exitNum,
      timers,
      editedSlots: editedSlots(state),
      onSent: () => setState((now) => ({ ...now, phase: "pending" })),
    })
    if (!isGone.current) {
      setState((now) => (applied ? confirmSaved(now, timers) : { ...now, phase: "error" }))
    }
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
