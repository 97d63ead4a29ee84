import { create } from "zustand"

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
  applyWsEvent(event: FwOtaPush): void
  clear(): void
}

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

export const useFwOtaEventsStore = create<FwOtaEventsState>()((set) => ({
  events: {},
  applyWsEvent(push) {
    const component = otaComponentFor(push)
    if (!component || !push.phase) return
    const event: FwOtaEvent = { phase: String(push.phase), at: Date.now() }
    if (push.version) event.version = String(push.version)
    const pct = progressOf(push.pct)
    if (pct !== undefined) event.pct = pct
    set(({ events }) => ({ events: { ...events, [component]: event } }))
  },
  /** Events belong to one controller and one update: empty them when either changes. */
  clear: () => set({ events: {} }),
}))
