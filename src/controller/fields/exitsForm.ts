import { create } from "zustand"
import {
  createDeviceStoreCache,
  type SetpointFormState,
  type SetpointPatch,
} from "@/controller/setpoint"
import { isKeyOfExit, useExit1Form, useExit2Form, useExit3Form, useExit4Form } from "./forms"
import { EXITS_KEYS, type ExitsValues } from "./schemas"

type Values = Partial<ExitsValues>

const exitIndexOf = (key: string) => [1, 2, 3].find((n) => isKeyOfExit(key, n)) ?? 4

/** The four exits' forms as one. It doesn't watch them: it looks again after each action. */
export const useExitsForm = createDeviceStoreCache((deviceId) => {
  const stores = [useExit1Form, useExit2Form, useExit3Form, useExit4Form].map((form) =>
    form(deviceId),
  )
  const states = () => stores.map((store) => store.getState())

  const merged = (): Values => {
    const all: Record<string, unknown> = Object.assign({}, ...states())
    return Object.fromEntries(EXITS_KEYS.map((key) => [key, all[key]]))
  }
  const stamp = () => states().reduce((sum, state) => sum + state.dirtyStamp, 0)

  return create<SetpointFormState<ExitsValues>>()((set, get) => {
    function refresh() {
      set({
        ...merged(),
        isDirty: states().some((state) => state.isDirty),
        hasRemoteUpdatePending: states().some((state) => state.hasRemoteUpdatePending),
        isDiscardedWaiting: states().some((state) => state.isDiscardedWaiting),
        dirtyStamp: stamp(),
      })
      if (!get().isDirty) set({ failedStamp: undefined })
    }
    const partFor = (values: Values, n: number): Values =>
      Object.fromEntries(Object.entries(values).filter(([key]) => exitIndexOf(key) === n))

    return {
      ...merged(),
      isDirty: false,
      hasRemoteUpdatePending: false,
      isDiscardedWaiting: false,
      dirtyStamp: stamp(),
      sentStamp: undefined,
      failedStamp: undefined,
      setValue(key, value) {
        stores[exitIndexOf(key) - 1]?.getState().setValue(key, value)
        refresh()
      },
      reset(values) {
        states().forEach((state, index) => {
          state.reset(partFor(values, index + 1))
        })
        refresh()
      },
      hydrateReported(values) {
        states().forEach((state, index) => {
          const own = Object.entries(values).filter(([key]) => isKeyOfExit(key, index + 1))
          state.hydrateReported(Object.fromEntries(own))
        })
        refresh()
      },
      noteTargets(targets) {
        for (const state of states()) state.noteTargets(targets)
        refresh()
      },
      isWaitingFor: (document) => states().some((state) => state.isWaitingFor(document)),
      markClean() {
        for (const state of states()) state.markClean()
        refresh()
      },
      markCleanIfUnchanged(expected) {
        if (stamp() === expected) for (const state of states()) state.markClean()
        refresh()
      },
      getSaveSnapshot(values) {
        const sentStamp = stamp()
        const snapshots = states().map((state) => state.getSaveSnapshot(values))
        const patch: SetpointPatch = Object.assign({}, ...snapshots.map((one) => one.values))
        set({ sentStamp, failedStamp: undefined })
        return {
          values: patch,
          markSaved() {
            for (const snapshot of snapshots) snapshot.markSaved()
            set({ failedStamp: undefined })
            refresh()
          },
          markFailed() {
            for (const snapshot of snapshots) snapshot.markFailed()
            set({ failedStamp: sentStamp })
            refresh()
          },
        }
      },
    }
  })
})
