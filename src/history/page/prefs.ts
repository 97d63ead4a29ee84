import { create } from "zustand"
import { createJSONStorage, persist } from "zustand/middleware"
import { stateStorage } from "@/core/storage"
import {
  type HistoryRangeId,
  type HistorySeriesRef,
  isHistoryRangeId,
  isHistorySensorId,
  isSameSeries,
} from "@/history/sensors"

const MAX_SERIES = 6

interface HistoryPrefs {
  /** Whose area and series these are. */
  owner: string | null
  area: string | null
  range: HistoryRangeId
  series: HistorySeriesRef[]
}

interface HistoryPrefsActions {
  claim(owner: string): void
  setArea(area: string): void
  setRange(range: HistoryRangeId): void
  /** False when there are as many lines as the chart can hold. */
  toggle(ref: HistorySeriesRef): boolean
  keepOnly(devices: ReadonlySet<string>): void
}

const DEFAULTS: HistoryPrefs = { owner: null, area: null, range: "24h", series: [] }

export const useHistoryPrefsStore = create<HistoryPrefs & HistoryPrefsActions>()(
  persist(
    (set, get) => ({
      ...DEFAULTS,
      claim(owner) {
        if (get().owner !== owner) set({ owner, area: null, series: [] })
      },
      setArea: (area) => set({ area }),
      setRange: (range) => set({ range }),
      toggle(ref) {
        const { series } = get()
        const others = series.filter((other) => !isSameSeries(other, ref))
        const isNew = others.length === series.length
        if (isNew && series.length >= MAX_SERIES) return false
        set({ series: isNew ? [...series, ref] : others })
        return true
      },
      keepOnly(devices) {
        const series = get().series.filter(({ device }) => devices.has(device))
        if (series.length < get().series.length) set({ series })
      },
    }),
    {
      name: "history-v2-prefs",
      version: 0,
      storage: createJSONStorage(() => stateStorage),
      partialize: ({ owner, area, range, series }) => ({ owner, area, range, series }),
      merge: (stored, current) => ({ ...current, ...readPrefs(stored) }),
    },
  ),
)

function readPrefs(stored: unknown): HistoryPrefs {
  const { owner, area, range, series } = (stored ?? {}) as Record<string, unknown>
  return {
    owner: typeof owner === "string" ? owner : DEFAULTS.owner,
    area: typeof area === "string" ? area : DEFAULTS.area,
    range: isHistoryRangeId(range) ? range : DEFAULTS.range,
    series: sanitizeSeriesList(series),
  }
}

function sanitizeSeriesList(stored: unknown): HistorySeriesRef[] {
  if (!Array.isArray(stored)) return []
  return stored
    .filter(
      (ref) =>
        typeof ref?.device === "string" && ref.device !== "" && isHistorySensorId(ref.sensor),
    )
    .map(({ device, sensor }) => ({ device, sensor }))
    .slice(0, MAX_SERIES)
}
