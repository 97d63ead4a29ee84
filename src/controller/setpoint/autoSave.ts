import { useCallback, useEffect, useRef, useState } from "react"
import type { SaveSnapshot } from "./formStore"
import type { SetpointPatch } from "./model/document"

export type AutoSaveStatus = "idle" | "saving" | "saved" | "error"

export interface AutoSaveInputs<V extends object> {
  values: V
  isDirty: boolean
  hasRemoteUpdatePending: boolean
  mutation: { mutateAsync(patch: SetpointPatch): Promise<unknown> }
  dirtyStamp: number
  /** The stamp that was sent last: the same state is never sent again by itself. */
  sentStamp: number | undefined
  failedStamp: number | undefined
  getSaveSnapshot(values: V): SaveSnapshot
  debounceMs?: number
}

const DEBOUNCE_MS = 500
const SAVED_SHOWN_MS = 2000

const openForms = new Set<() => void>()

/** Sends at once what the open forms would send in a moment: somebody wants to leave. */
export function sendWaitingChanges(): void {
  for (const send of openForms) send()
}

/** Reads its inputs at the moment of saving; a field may be left in the event that ends its tab. */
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
      if (memory.running) {
        memory.again = true
        return
      }
      if (!now.isDirty || now.hasRemoteUpdatePending) return
      if (now.sentStamp === now.dirtyStamp && !isAskedFor) return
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
          void save()
        }
      }
    },
    [memory],
  )

  const triggerSave = useCallback(() => {
    clearTimeout(memory.debounce)
    // A phone stops the timers of an app in the background: the change would go out hours later.
    if (document.visibilityState === "hidden") void save()
    else memory.debounce = setTimeout(() => save(), latest.current.debounceMs ?? DEBOUNCE_MS)
  }, [memory, save])

  useEffect(() => {
    const send = () => void save()
    const onVisibility = () => document.visibilityState === "hidden" && send()
    document.addEventListener("visibilitychange", onVisibility)
    openForms.add(send)
    memory.gone = false
    return () => {
      document.removeEventListener("visibilitychange", onVisibility)
      openForms.delete(send)
      memory.gone = true
      clearTimeout(memory.savedShown)
      // Whoever edits a field and closes the dashboard at once expects it to be sent all the same.
      send()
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
