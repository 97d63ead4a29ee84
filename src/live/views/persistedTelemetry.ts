import { create } from "zustand"
import { serviceNow } from "@/core/clock"
import { logger } from "@/core/log"
import { durableTable, kvStorage } from "@/core/storage"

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
  /** Forgets the readings of all other devices. */
  keepOnly: (viewKeys: readonly string[]) => void
  setHydrated: (hydrated: boolean) => void
}

type DeviceReadings = Record<string, PersistedTelemetryEntry>

const SEPARATOR = "::"
const SAVE_EVERY_MS = 60_000
/** Where older builds kept all readings as one text. */
const FORMER_KEY = "caldrimo-telemetry-persist"

const table = durableTable<DeviceReadings>("caldrimo-readings")

/** The devices whose readings differ from the stored ones. */
const changed = new Set<string>()
let timer: ReturnType<typeof setTimeout> | undefined

function saveLater(viewKeys: Iterable<string>) {
  for (const viewKey of viewKeys) changed.add(viewKey)
  if (changed.size > 0) timer ??= setTimeout(save, SAVE_EVERY_MS)
}

function save() {
  clearTimeout(timer)
  timer = undefined
  if (changed.size === 0) return
  const { byKey, receivedAt } = usePersistedTelemetryStore.getState()
  const changes = new Map<string, DeviceReadings | undefined>()
  for (const viewKey of changed) {
    const fields = Object.keys(receivedAt[viewKey] ?? {})
    const readings = fields.map((field) => [field, byKey[`${viewKey}${SEPARATOR}${field}`]!])
    changes.set(viewKey, fields.length > 0 ? Object.fromEntries(readings) : undefined)
  }
  changed.clear()
  table.write(changes).catch((error) => logger.warn("[telemetry] readings not stored", error))
}

export const usePersistedTelemetryStore = create<PersistedTelemetryState>()((set, get) => ({
  byKey: {},
  receivedAt: {},
  hydrated: false,
  write: (viewKey, field, value) => get().writeMany([{ viewKey, field, value, ts: serviceNow() }]),
  writeMany(writes) {
    const state = get()
    const byKey = { ...state.byKey }
    const receivedAt: Record<string, Record<string, number>> = { ...state.receivedAt }
    for (const { viewKey, field, value, ts } of writes) {
      byKey[`${viewKey}${SEPARATOR}${field}`] = { value, ts }
      receivedAt[viewKey] = { ...receivedAt[viewKey], [field]: ts }
    }
    set({ byKey, receivedAt })
    saveLater(writes.map(({ viewKey }) => viewKey))
  },
  keepOnly(viewKeys) {
    const { byKey, receivedAt } = get()
    const kept = new Set(viewKeys)
    const dropped = Object.keys(receivedAt).filter((viewKey) => !kept.has(viewKey))
    if (dropped.length === 0) return
    const readings = Object.entries(byKey).filter(([key]) => kept.has(deviceOf(key)))
    const left = Object.fromEntries(readings)
    set({ byKey: left, receivedAt: groupReceivedTimes(left) })
    saveLater(dropped)
  },
  setHydrated: (hydrated) => set({ hydrated }),
}))

const deviceOf = (key: string) => key.slice(0, key.lastIndexOf(SEPARATOR))

/** Storage may be damaged, and one odd reading must not cost the others. */
const isReading = (value: unknown): value is PersistedTelemetryEntry =>
  Number.isFinite((value as Partial<PersistedTelemetryEntry> | null)?.ts)

/** Takes over what an older build stored; it is stored anew with the next save. */
function takeFormerReadings(): Record<string, unknown> {
  const former = kvStorage.get<{ state?: { byKey?: unknown } }>(FORMER_KEY)
  kvStorage.remove(FORMER_KEY)
  const byKey = former?.state?.byKey
  return typeof byKey === "object" && byKey ? { ...byKey } : {}
}

async function hydrate() {
  const stored = takeFormerReadings()
  const former = new Set(Object.keys(stored).map(deviceOf))
  for (const [viewKey, readings] of await table.readAll()) {
    for (const [field, entry] of Object.entries(readings ?? {})) {
      stored[`${viewKey}${SEPARATOR}${field}`] = entry
    }
  }
  const byKey = Object.fromEntries(
    Object.entries(stored).filter((reading): reading is [string, PersistedTelemetryEntry] =>
      isReading(reading[1]),
    ),
  )
  usePersistedTelemetryStore.setState({
    byKey,
    receivedAt: groupReceivedTimes(byKey),
    hydrated: true,
  })
  saveLater(former)
}

if (typeof indexedDB !== "undefined") {
  hydrate().catch((error) => logger.warn("[telemetry] stored readings can't be read", error))
  window.addEventListener("pagehide", save)
  document.addEventListener("visibilitychange", () => {
    if (document.visibilityState === "hidden") save()
  })
}

function groupReceivedTimes(byKey: PersistedTelemetryState["byKey"]): ReceivedTimes {
  const times: Record<string, Record<string, number>> = {}
  for (const [key, { ts }] of Object.entries(byKey)) {
    const device = deviceOf(key)
    times[device] ??= {}
    times[device][key.slice(device.length + SEPARATOR.length)] = ts
  }
  return times
}
