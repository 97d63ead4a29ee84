import type { UseQueryResult } from "@tanstack/react-query"
import { useStore } from "zustand"
import { useShallow } from "zustand/react/shallow"
import { useIsOnline } from "@/controller/commands"
import {
  type SetpointFormState,
  type SetpointFormStore,
  type SetpointMutation,
  useAutoSave,
  useHasOtherTargets,
  useTargetNews,
  useToggleAutoSave,
} from "@/controller/setpoint"

interface SettingsFormInputs<V extends object> {
  deviceId: string
  store: SetpointFormStore<V>
  keys: readonly (keyof V & string)[]
  reported: UseQueryResult<Partial<V>>
  mutation: Pick<SetpointMutation, "isPending" | "mutateAsync">
}

export interface SettingsCardInputs<V extends object> {
  values: Partial<V>
  onChange<K extends keyof V & string>(key: K, value: V[K]): void
  disabled: boolean
}

/** One tab's settings: its form, what the controller reports, and saving by itself. */
export function useSettingsForm<V extends object>(inputs: SettingsFormInputs<V>) {
  const { deviceId, store, keys, reported, mutation } = inputs
  const ownValues = (state: SetpointFormState<V>) => {
    const own: Partial<V> = {}
    for (const key of keys) own[key] = state[key] as V[typeof key]
    return own
  }
  const values = useStore(store, useShallow(ownValues))
  const { isDirty, hasRemoteUpdatePending, isDiscardedWaiting } = useStore(
    store,
    useShallow((state: SetpointFormState<V>) => ({
      isDirty: state.isDirty,
      hasRemoteUpdatePending: state.hasRemoteUpdatePending,
      isDiscardedWaiting: state.isDiscardedWaiting,
      // Only the status of saving shows it.
      failedStamp: state.failedStamp,
    })),
  )
  const { setValue, reset, hydrateReported, noteTargets, getSaveSnapshot } = store.getState()
  const isOnline = useIsOnline()
  const hasOtherTargets = useHasOtherTargets(deviceId, keys)
  const targets = useTargetNews(deviceId, keys, noteTargets)

  const { triggerSave, status, retry } = useAutoSave({
    // What the form holds now, which may be more than was drawn before its tab went.
    get values() {
      return ownValues(store.getState())
    },
    get isDirty() {
      return store.getState().isDirty
    },
    get dirtyStamp() {
      return store.getState().dirtyStamp
    },
    get sentStamp() {
      return store.getState().sentStamp
    },
    get failedStamp() {
      return store.getState().failedStamp
    },
    // A confirmation that is still to come never holds back the next save.
    hasRemoteUpdatePending: false,
    mutation,
    getSaveSnapshot,
  })
  const { data } = reported
  const onChange = useToggleAutoSave<keyof V & string, V[keyof V & string]>(
    setValue,
    triggerSave,
    data !== undefined,
  ) as SettingsCardInputs<V>["onChange"]

  return {
    cards: {
      // The form outlives its tab: what it held last time isn't what the controller does now.
      values: data ? values : {},
      onChange,
      disabled: mutation.isPending || data === undefined,
    },
    setValue,
    triggerSave,
    isDiscardedWaiting,
    frame: {
      data,
      isOutdated: reported.isError || reported.isPaused,
      // After a failure it reads again and again: the tab must not blink each time.
      isLoading: reported.isLoading && reported.errorUpdateCount === 0,
      isDirty,
      hasRemoteUpdatePending,
      status,
      hasWaitingValue: isDiscardedWaiting || (!isOnline && hasOtherTargets),
      onBlur: triggerSave,
      onRetry: retry,
      onReload: () => data && reset(data),
      onHydrate() {
        if (!data) return
        // A report is judged by what the service asks for at that time.
        noteTargets(targets)
        hydrateReported(data)
      },
      preservesLocalIntent: true,
      onRemoteUpdatePending: () => {},
    },
  }
}
