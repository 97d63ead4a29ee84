import { useEffect, useState } from "react"
import {
  CANVAS_LOADING_TIMEOUT_MS,
  CANVAS_TELEMETRY_GRACE_MS,
  canvasReadiness,
  type Readiness,
  type SnapshotStatus,
} from "./model/readiness"

export function useCanvasReadiness(
  snapshot: SnapshotStatus,
  hasTelemetry: boolean,
  isOnlineStable: boolean,
): Readiness {
  const [elapsedMs, setElapsedMs] = useState(0)
  useEffect(() => {
    const timers = [CANVAS_TELEMETRY_GRACE_MS, CANVAS_LOADING_TIMEOUT_MS].map((ms) =>
      setTimeout(() => setElapsedMs(ms), ms),
    )
    return () => timers.forEach(clearTimeout)
  }, [])
  return canvasReadiness({ snapshot, hasTelemetry, isOnlineStable, elapsedMs })
}
