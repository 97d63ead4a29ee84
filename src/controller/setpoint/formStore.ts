import { create, type StoreApi, type UseBoundStore } from "zustand"
import { createJSONStorage, persist } from "zustand/middleware"
import { stateStorage } from "@/core/storage"
import type { SetpointDocument, SetpointPatch, SetpointValue, Targets } from "./model/document"
import {
  discard,
  endSave,
  enter,
  isDiscardedWaiting,
  isUnconfirmed,
  isUnsaved,
  report,
  type Setting,
  send,
  shown,
} from "./model/setting"

type Fields = Record<string, SetpointValue | undefined>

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
  /** Whether the controller still has to take a change, by a document that the form wasn't told of. */
  isWaitingFor(document: SetpointDocument): boolean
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
  type State = SetpointFormState<V>
  const initial = (receivedOnly ? {} : defaults) as Fields
  let settings = new Map<string, Setting>(
    Object.keys(defaults).map((key) => [key, { reported: initial[key], sent: [] }]),
  )
  let saves = 0

  const fields = (): Fields =>
    Object.fromEntries([...settings].map(([key, setting]) => [key, shown(setting)]))

  /** Takes every setting a step further; what the form then shows and says. */
  function change(step: (setting: Setting, key: string) => Setting): Partial<State> {
    settings = new Map([...settings].map(([key, setting]) => [key, step(setting, key)]))
    const all = [...settings.values()]
    return {
      ...fields(),
      isDirty: all.some(isUnsaved),
      hasRemoteUpdatePending: receivedOnly && all.some(isUnconfirmed),
      isDiscardedWaiting: all.some(isDiscardedWaiting),
      ...(all.every(({ typed }) => typed === undefined) && { failedStamp: undefined }),
    } as Partial<State>
  }

  const withTarget = (targets: Targets) => (setting: Setting, key: string) =>
    key in targets ? { ...setting, held: targets[key] ?? undefined } : setting

  const startFrom = (values: Fields) =>
    change((setting, key) => discard(setting, key in values ? values[key] : initial[key]))

  /** Received fields send a pair only when both halves are known; others always send it whole. */
  function patchFor(values: Fields): SetpointPatch {
    const isChosen = (key: string) => key in values && isUnsaved(settings.get(key) as Setting)
    const isKnown = (key: string) => Number.isFinite(values[key])
    const patch = Object.entries(fields()).filter(([key]) => {
      const pairs = savePairs.filter((pair) => pair.includes(key)).flat()
      if (receivedOnly) return isChosen(key) && pairs.every(isKnown)
      return key in values && [key, ...pairs].some(isChosen)
    })
    return Object.fromEntries(patch) as SetpointPatch
  }

  function build(set: (partial: Partial<State>) => void, get: () => State): State {
    return {
      ...(initial as Partial<V>),
      isDirty: false,
      hasRemoteUpdatePending: false,
      isDiscardedWaiting: false,
      dirtyStamp: 0,
      sentStamp: undefined,
      failedStamp: undefined,
      setValue(key, value) {
        const next = change((setting, other) =>
          other === key ? enter(setting, value as SetpointValue) : setting,
        )
        set({ ...next, dirtyStamp: get().dirtyStamp + 1 })
      },
      reset: (values) => set({ ...startFrom(values as Fields), dirtyStamp: get().dirtyStamp + 1 }),
      hydrateReported(values) {
        if (!receivedOnly) return get().reset(values)
        set(change((setting, key) => report(setting, (values as Fields)[key])))
      },
      noteTargets: (targets) => set(change(withTarget(targets))),
      isWaitingFor: ({ targets, reported_targets: reported = {} }) =>
        [...settings].some(([key, setting]) =>
          isUnconfirmed(report(withTarget(targets)(setting, key), reported[key] ?? undefined)),
        ),
      markClean: () => set(change((setting) => discard(setting, shown(setting)))),
      markCleanIfUnchanged(stamp) {
        if (get().dirtyStamp === stamp) get().markClean()
      },
      getSaveSnapshot(values) {
        const patch = patchFor(values as Fields)
        const stamp = get().dirtyStamp
        const save = ++saves
        const next = change((setting, key) => (key in patch ? send(setting, save) : setting))
        // Nobody knows yet that this save fails too.
        set({ ...next, sentStamp: stamp, failedStamp: undefined })
        return {
          values: patch,
          markSaved: () => set(change((setting) => endSave(setting, save, true))),
          markFailed: () =>
            set({ failedStamp: stamp, ...change((setting) => endSave(setting, save, false)) }),
        }
      },
    }
  }

  if (!persistKey) return create<State>()((set, get) => build(set, get))
  return create<State>()(
    persist((set, get) => build(set, get), {
      name: persistKey,
      storage: createJSONStorage(() => stateStorage),
      partialize: fields,
      merge: (stored, current) =>
        receivedOnly
          ? current
          : { ...current, ...startFrom({ ...initial, ...(stored as Fields) }) },
    }),
  )
}
