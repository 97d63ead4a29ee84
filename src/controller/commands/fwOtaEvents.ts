import { z } from "zod"
import { create } from "zustand"
import { createJSONStorage, persist } from "zustand/middleware"
import { stateStorage } from "@/core/storage"

export type FwComponentId = "c3" | "f427" | "f030"

export interface FwOtaEvent {
  phase: string
  version?: string
  pct?: number
  at: number
}

export interface FwOtaPush {
  action?: unknown
  target?: unknown
  phase?: unknown
  version?: unknown
  pct?: unknown
}

interface FwOtaEventsState {
  events: Partial<Record<FwComponentId, FwOtaEvent>>
  /** The controller whose dashboard was opened last: the events are its own. */
  deviceId: string | undefined
  /** When this app last started an update, by controller. */
  startedAt: Readonly<Record<string, number>>
  applyWsEvent(event: FwOtaPush): void
  follow(deviceId: string | undefined): void
  /** An update begins: what is left of an earlier one isn't its progress. */
  noteStart(deviceId: string): void
  forgetStart(deviceId: string): void
}

const storedStarts = z
  .object({ startedAt: z.record(z.string(), z.number()) })
  .catch({ startedAt: {} })

function otaComponentFor({ action, target }: FwOtaPush): FwComponentId | undefined {
  if (action === "ota") return "c3"
  if (action !== "stm32_ota") return undefined
  return target === "stm32f030" ? "f030" : "f427"
}

function progressOf(pct: unknown): number | undefined {
  if (pct === undefined || pct === null || pct === "") return undefined
  const value = Number(pct)
  return Number.isFinite(value) ? value : undefined
}

export const useFwOtaEventsStore = create<FwOtaEventsState>()(
  persist(
    (set, get) => ({
      events: {},
      deviceId: undefined,
      startedAt: {},
      applyWsEvent(push) {
        const component = otaComponentFor(push)
        if (!component || !push.phase) return
        const event: FwOtaEvent = { phase: String(push.phase), at: Date.now() }
        if (push.version) event.version = String(push.version)
        const pct = progressOf(push.pct)
        if (pct !== undefined) event.pct = pct
        set(({ events }) => ({ events: { ...events, [component]: event } }))
      },
      follow(deviceId) {
        // Closing and opening the same dashboard must not lose sight of a running update.
        if (deviceId !== get().deviceId) set({ deviceId, events: {} })
      },
      noteStart: (deviceId) =>
        set(({ startedAt }) => ({
          events: {},
          startedAt: { ...startedAt, [deviceId]: Date.now() },
        })),
      forgetStart: (deviceId) =>
        set(({ startedAt: { [deviceId]: _, ...others } }) => ({ startedAt: others })),
    }),
    {
      name: "velkor-firmware-starts",
      storage: createJSONStorage(() => stateStorage),
      partialize: ({ startedAt }) => ({ startedAt }),
      merge: (stored, current) => ({ ...current, ...storedStarts.parse(stored) }),
    },
  ),
)
