import { useCallback, useEffect, useRef, useState } from "react"
import type { SaveSnapshot } from "./formStore"
import type { SetpointPatch } from "./model/document"

export type AutoSaveStatus = "idle" | "saving" | "saved" | "error"

export interface AutoSaveInputs<V extends object> {
  values: V
  isDirty: boolean
  hasRemoteUpdatePending: boolean
  mutation: { isPending: boolean; mutateAsync(patch: SetpointPatch): Promise<unknown> }
  dirtyStamp: number
  /** The stamp whose save failed last: the same state is never sent again by itself. */
  failedStamp: number | undefined
  getSaveSnapshot(values: V): SaveSnapshot
  debounceMs?: number
}

const DEBOUNCE_MS = 500
const SAVED_SHOWN_MS = 2000

export function useAutoSave<V extends object>(inputs: AutoSaveInputs<V>) {
  const latest = useRef(inputs)
  latest.current = inputs
  const [activity, setActivity] = useState<Exclude<AutoSaveStatus, "error">>("idle")
  const memory = useRef({
    debounce: undefined as ReturnType<typeof setTimeout> | undefined,
    savedShown: undefined as ReturnType<typeof setTimeout> | undefined,
    running: false,
    again: false,
    gone: false,
  }).current

  const save: (isAskedFor?: boolean) => Promise<void> = useCallback(
    async (isAskedFor = false) => {
      const now = latest.current
      clearTimeout(memory.debounce)
      memory.debounce = undefined
      if (memory.running || (now.mutation.isPending && !memory.gone)) {
        memory.again = true
        return
      }
      if (!now.isDirty || now.hasRemoteUpdatePending) return
      if (now.failedStamp === now.dirtyStamp && !isAskedFor) return
      const snapshot = now.getSaveSnapshot(now.values)
      if (Object.keys(snapshot.values).length === 0) {
        // Half of a pair whose other half is unknown: waiting won't save it.
        snapshot.markFailed()
        return
      }

      memory.running = true
      clearTimeout(memory.savedShown)
      setActivity("saving")
      try {
        await now.mutation.mutateAsync(snapshot.values)
        // Also when the tab has gone: its form store lives on and must know what was stored.
        snapshot.markSaved()
        if (memory.gone) return
        setActivity("saved")
        memory.savedShown = setTimeout(() => setActivity("idle"), SAVED_SHOWN_MS)
      } catch {
        snapshot.markFailed()
        if (!memory.gone) setActivity("idle")
      } finally {
        memory.running = false
        // A field left while this save was running is sent now.
        if (memory.again) {
          memory.again = false
          if (memory.gone || document.visibilityState === "hidden") void save()
          else memory.debounce = setTimeout(() => save(), now.debounceMs ?? DEBOUNCE_MS)
        }
      }
    },
    [memory],
  )

  const triggerSave = useCallback(() => {
    clearTimeout(memory.debounce)
    memory.debounce = setTimeout(() => save(), latest.current.debounceMs ?? DEBOUNCE_MS)
  }, [memory, save])

  useEffect(() => {
    const sendWaiting = () => {
      if (memory.debounce !== undefined) void save()
    }
    // A phone stops the timers of an app in the background: the change would go out hours later.
    const onVisibility = () => {
      if (document.visibilityState === "hidden") sendWaiting()
    }
    document.addEventListener("visibilitychange", onVisibility)
    memory.gone = false
    return () => {
      document.removeEventListener("visibilitychange", onVisibility)
      memory.gone = true
      clearTimeout(memory.savedShown)
      // Whoever edits a field and closes the dashboard at once expects it to be sent all the same.
      sendWaiting()
    }
  }, [memory, save])

  const hasFailed = activity === "idle" && inputs.isDirty && inputs.failedStamp !== undefined
  const status: AutoSaveStatus = hasFailed ? "error" : activity
  return { triggerSave, status, retry: useCallback(() => void save(true), [save]) }
}

export function useToggleAutoSave<K extends string, Value>(
  setValue: (key: K, value: Value) => void,
  triggerSave: () => void,
  enabled: boolean,
) {
  return useCallback(
    (key: K, value: Value) => {
      setValue(key, value)
      if (enabled && typeof value === "boolean") triggerSave()
    },
    [setValue, triggerSave, enabled],
  )
}
