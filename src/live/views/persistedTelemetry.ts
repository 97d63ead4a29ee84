import { create } from "zustand"
import { type PersistStorage, persist } from "zustand/middleware"
import { kvStorage } from "@/core/storage"

export interface PersistedTelemetryEntry {
  value: unknown
  ts: number
}

export interface TelemetryWrite {
  viewKey: string
  field: string
  value: unknown
  ts: number
}

type ReceivedTimes = Readonly<Record<string, Readonly<Record<string, number>>>>

interface PersistedTelemetryState {
  /** By device key, "::" and telemetry key. */
  byKey: Readonly<Record<string, PersistedTelemetryEntry>>
  /** The times alone, by device key and then telemetry key. */
  receivedAt: ReceivedTimes
  hydrated: boolean
  write: (viewKey: string, field: string, value: unknown) => void
  writeMany: (writes: TelemetryWrite[]) => void
  setHydrated: (hydrated: boolean) => void
}

type Stored = Pick<PersistedTelemetryState, "byKey">

const SEPARATOR = "::"
const SAVE_EVERY_MS = 5000

/** Hundreds of devices report each second: the whole map is stored once for many of them. */
function createDelayedStorage(): PersistStorage<Stored> {
  let timer: ReturnType<typeof setTimeout> | undefined
  let save: (() => void) | undefined
  const flush = () => {
    clearTimeout(timer)
    timer = undefined
    save?.()
    save = undefined
  }
  if (typeof window !== "undefined") window.addEventListener("pagehide", flush)
  return {
    getItem: (name) => kvStorage.get(name),
    setItem: (name, value) => {
      save = () => kvStorage.set(name, value)
      timer ??= setTimeout(flush, SAVE_EVERY_MS)
    },
    removeItem: (name) => kvStorage.remove(name),
  }
}

export const usePersistedTelemetryStore = create<PersistedTelemetryState>()(
  persist(
    (set, get) => ({
      byKey: {},
      receivedAt: {},
      hydrated: false,
      write: (viewKey, field, value) =>
        get().writeMany([{ viewKey, field, value, ts: Date.now() }]),
      writeMany: (writes) =>
        set((state) => {
          const byKey = { ...state.byKey }
          const receivedAt: Record<string, Record<string, number>> = { ...state.receivedAt }
          for (const { viewKey, field, value, ts } of writes) {
            byKey[`${viewKey}${SEPARATOR}${field}`] = { value, ts }
            receivedAt[viewKey] = { ...receivedAt[viewKey], [field]: ts }
          }
          return { byKey, receivedAt }
        }),
      setHydrated: (hydrated) => set({ hydrated }),
    }),
    {
      name: "caldrimo-telemetry-persist",
      version: 1,
      storage: createDelayedStorage(),
      partialize: ({ byKey }) => ({ byKey }),
      merge: (stored, state) => {
        const byKey = (stored as Stored | undefined)?.byKey ?? {}
        return { ...state, byKey, receivedAt: groupReceivedTimes(byKey) }
      },
      onRehydrateStorage: () => (state, error) => {
        if (!error) state?.setHydrated(true)
      },
    },
  ),
)

function groupReceivedTimes(byKey: Stored["byKey"]): ReceivedTimes {
  const times: Record<string, Record<string, number>> = {}
  for (const [key, { ts }] of Object.entries(byKey)) {
    const at = key.lastIndexOf(SEPARATOR)
    const device = key.slice(0, at)
    times[device] ??= {}
    times[device][key.slice(at + SEPARATOR.length)] = ts
  }
  return times
}
