import { create } from "zustand"
import type { TelemetryMap } from "./model/normalize"

export interface DashboardTelemetryState {
  telemetry: TelemetryMap
  frozenFields: ReadonlySet<string>
  lastTelemetryAt: number
  setTelemetry: (values: TelemetryMap) => void
  resetTelemetry: (initial?: TelemetryMap) => void
  freeze: (keys: readonly string[]) => void
  unfreeze: (keys: readonly string[]) => void
  markPresenceStale: () => void
}

export const useDashboardTelemetryStore = create<DashboardTelemetryState>()((set) => ({
  telemetry: {},
  frozenFields: new Set(),
  lastTelemetryAt: 0,

  setTelemetry: (values) =>
    set(({ telemetry, frozenFields }) => {
      const free = Object.entries(values).filter(([key]) => !frozenFields.has(key))
      return {
        telemetry: { ...telemetry, ...Object.fromEntries(free) },
        lastTelemetryAt: Date.now(),
      }
    }),

  resetTelemetry: (initial) =>
    set({ telemetry: { ...initial }, frozenFields: new Set(), lastTelemetryAt: Date.now() }),

  freeze: (keys) =>
    set(({ frozenFields }) => ({ frozenFields: new Set([...frozenFields, ...keys]) })),

  unfreeze: (keys) =>
    set(({ frozenFields }) => ({
      frozenFields: new Set([...frozenFields].filter((key) => !keys.includes(key))),
    })),

  markPresenceStale: () =>
    set((state) =>
      state.telemetry.wifi_rssi == null
        ? state
        : { telemetry: { ...state.telemetry, wifi_rssi: null } },
    ),
}))
