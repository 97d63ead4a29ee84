import type { FwComponentId, FwOtaEvent } from "@/controller/commands"

export interface FirmwareComponentState {
  version: string | null
  avail_version: string | null
  update_available: boolean
  updated_at: string | null
}

export type FirmwareComponents = Partial<Record<FwComponentId, FirmwareComponentState>>

export const NO_FIRMWARE: FirmwareComponentState = {
  version: null,
  avail_version: null,
  update_available: false,
  updated_at: null,
}

const PHASE_PERCENT = new Map<string, number>(
  Object.entries({
    update_avail: 0,
    measuring: 5,
    measured: 8,
    fetch_open: 10,
    started: 10,
    downloading: 50,
    chunks: 50,
    verifying: 80,
    chunks_done: 80,
    activating: 90,
    committing: 90,
    booted: 100,
    confirmed: 100,
  }),
)

const FAILED_PHASES = ["failed", "rolled_back"]

export function firmwareProgress(
  updateAvailable: boolean,
  event: FwOtaEvent | undefined,
): { pct: number; failed: boolean } {
  if (!event) return { pct: updateAvailable ? 0 : 100, failed: false }
  if (FAILED_PHASES.includes(event.phase)) return { pct: 0, failed: true }
  const pct = event.pct ?? PHASE_PERCENT.get(event.phase) ?? 0
  return { pct: Math.min(100, Math.max(0, pct)), failed: false }
}

function applyEvent(state: FirmwareComponentState, event: FwOtaEvent): FirmwareComponentState {
  const version = event.version ?? null
  if (event.phase === "update_avail") {
    const isNews = !state.update_available || version !== state.avail_version
    return isNews ? { ...state, update_available: true, avail_version: version } : state
  }
  const isDone = event.phase === "booted" || event.phase === "confirmed"
  if (!isDone || !state.update_available) return state
  return {
    ...state,
    update_available: false,
    avail_version: null,
    version: version ?? state.version,
  }
}

export function applyFirmwareEvents(
  components: FirmwareComponents | undefined,
  events: Partial<Record<FwComponentId, FwOtaEvent>>,
): FirmwareComponents | undefined {
  const changed = Object.entries(events) as [FwComponentId, FwOtaEvent][]
  if (changed.length === 0) return components
  const next: FirmwareComponents = { ...components }
  for (const [id, event] of changed) next[id] = applyEvent(next[id] ?? NO_FIRMWARE, event)
  return next
}

const DONE_PHASES = ["booted", "confirmed"]
export const SIGN_MS = 10 * 60_000

/**
 * Until when an update counts as running if nothing more is heard of it, or nothing when none runs.
 * A second start would break into the first; but a controller that fell silent may be tried again.
 */
export function updateRunsUntil(
  components: FirmwareComponents | undefined,
  events: Partial<Record<FwComponentId, FwOtaEvent>>,
  startedAt: number | undefined,
): number | undefined {
  const ids: FwComponentId[] = ["c3", "f427", "f030"]
  const progress = ids.map((id) => (events[id]?.phase === "update_avail" ? undefined : events[id]))
  const isUnderWay = ids.some((id, index) => {
    const phase = progress[index]?.phase
    if (phase) return !DONE_PHASES.includes(phase) && !FAILED_PHASES.includes(phase)
    return startedAt !== undefined && (!components || components[id]?.update_available === true)
  })
  if (!isUnderWay) return undefined
  return Math.max(startedAt ?? 0, ...progress.map((event) => event?.at ?? 0)) + SIGN_MS
}
