export const CANVAS_TELEMETRY_GRACE_MS = 3000
export const CANVAS_LOADING_TIMEOUT_MS = 10_000

export type SnapshotStatus = "loading" | "ready" | "error"
export type Readiness = "loading" | "ready" | "timed-out"

export interface LoadState {
  snapshot: SnapshotStatus
  /** Some device has values, or the area has no devices. */
  hasTelemetry: boolean
  isOnlineStable: boolean
  elapsedMs: number
}

export function canvasReadiness(state: LoadState): Readiness {
  const { snapshot, hasTelemetry, isOnlineStable, elapsedMs } = state
  const isAnswered = snapshot !== "loading"
  const hasValues = hasTelemetry || elapsedMs >= CANVAS_TELEMETRY_GRACE_MS
  if (!isOnlineStable || (isAnswered && hasValues)) return "ready"
  return elapsedMs >= CANVAS_LOADING_TIMEOUT_MS ? "timed-out" : "loading"
}
