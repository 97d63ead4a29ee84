import { create, type StoreApi, type UseBoundStore } from "zustand"
import { createJSONStorage, persist } from "zustand/middleware"
import { stateStorage } from "@/core/storage"
import type { SetpointPatch, SetpointValue } from "./model/document"
import { type Fields, pick, type Targets, trackEdits } from "./model/editTracking"
import { unconfirmedRecord } from "./unconfirmed"

export interface SaveSnapshot {
  values: SetpointPatch
  markSaved(): void
  markFailed(): void
}

export interface FormFlags {
  isDirty: boolean
  hasRemoteUpdatePending: boolean
  /** The service still holds a value that was sent and then discarded. */
  isDiscardedWaiting: boolean
  dirtyStamp: number
  /** The stamp of the last save, whatever became of it. */
  sentStamp: number | undefined
  /** The stamp whose save failed last; set while edits of that save are still not stored. */
  failedStamp: number | undefined
}

export interface FormActions<V extends object> {
  setValue<K extends keyof V & string>(key: K, value: V[K]): void
  reset(values: Partial<V>): void
  hydrateReported(values: Partial<V>): void
  /** Takes note of what was last asked for, which may be another person's change. */
  noteTargets(targets: Targets): void
  markClean(): void
  markCleanIfUnchanged(stamp: number): void
  getSaveSnapshot(values: Partial<V>): SaveSnapshot
}

export type SetpointFormState<V extends object> = Partial<V> & FormFlags & FormActions<V>
export type SetpointFormStore<V extends object> = UseBoundStore<StoreApi<SetpointFormState<V>>>

export interface FormStoreOptions {
  receivedOnly?: boolean
  savePairs?: readonly (readonly [string, string])[]
  persistKey?: string
}

export function createFormStore<V extends object>(
  defaults: V,
  { receivedOnly = false, savePairs = [], persistKey }: FormStoreOptions = {},
): SetpointFormStore<V> {
  const keys = Object.keys(defaults)
  const record = receivedOnly && persistKey ? unconfirmedRecord(persistKey) : undefined
  const unconfirmed = record?.found
  const tracking = trackEdits(defaults as Fields, { receivedOnly, savePairs, unconfirmed })
  type State = SetpointFormState<V>

  const flags = (fields: Fields) => ({
    isDirty: tracking.isDirty(fields),
    hasRemoteUpdatePending: tracking.isUnconfirmed(fields),
    isDiscardedWaiting: tracking.isDiscardedWaiting(),
  })
  const clean = { isDirty: false, hasRemoteUpdatePending: false }

  function build(set: (partial: Partial<State>) => void, get: () => State): State {
    const fieldsNow = () => pick(get() as Fields, keys)
    function publish(fields: Fields, more: Partial<FormFlags>): void {
      set({ ...fields, ...more } as Partial<State>)
      record?.keep(tracking.unconfirmed())
    }

    return {
      ...(tracking.initial as Partial<V>),
      ...clean,
      isDiscardedWaiting: false,
      dirtyStamp: 0,
      sentStamp: undefined,
      failedStamp: undefined,
      setValue(key, value) {
        const { isDirty, failedStamp, dirtyStamp } = get()
        tracking.edit(key, value as SetpointValue)
        const fields = { ...fieldsNow(), [key]: value as SetpointValue }
        publish(fields, {
          ...flags(fields),
          dirtyStamp: dirtyStamp + 1,
          failedStamp: isDirty ? failedStamp : undefined,
        })
      },
      reset(values) {
        publish(tracking.reset(values as Fields), {
          ...clean,
          isDiscardedWaiting: tracking.isDiscardedWaiting(),
          dirtyStamp: get().dirtyStamp + 1,
          failedStamp: undefined,
        })
      },
      hydrateReported(values) {
        if (!receivedOnly) return get().reset(values)
        const fields = tracking.report(fieldsNow(), values as Fields)
        publish(fields, flags(fields))
      },
      noteTargets(targets) {
        const fields = tracking.replace(fieldsNow(), targets)
        publish(fields, flags(fields))
      },
      markClean() {
        tracking.settle(fieldsNow())
        publish({}, clean)
      },
      markCleanIfUnchanged(stamp) {
        if (get().dirtyStamp === stamp) get().markClean()
      },
      getSaveSnapshot(values) {
        const snapshot = tracking.snapshot(values as Fields)
        const stamp = get().dirtyStamp
        // Nobody knows yet that this save fails too.
        publish({}, { sentStamp: stamp, failedStamp: undefined })
        return {
          values: snapshot.values,
          markSaved() {
            const fields = fieldsNow()
            if (!snapshot.markSaved(fields)) return
            const next = flags(fields)
            publish({}, receivedOnly || !next.isDirty ? next : { isDirty: true })
            publish({}, { failedStamp: undefined })
          },
          markFailed() {
            snapshot.markFailed()
            publish({}, { failedStamp: get().isDirty ? stamp : undefined })
          },
        }
      },
    }
  }

  if (!persistKey) return create<State>()((set, get) => build(set, get))
  return create<State>()(
    persist((set, get) => build(set, get), {
      name: persistKey,
      storage: createJSONStorage(() => stateStorage),
      partialize: (state) => pick(state as Fields, keys),
      merge: (stored, current) =>
        receivedOnly
          ? current
          : {
              ...current,
              ...tracking.reset({ ...(defaults as Fields), ...(stored as Fields) }),
              ...clean,
            },
    }),
  )
}
