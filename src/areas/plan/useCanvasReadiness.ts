/*
 * Works out whether the plan's canvas can be shown, by handing the snapshot state, two flags and
 * the time since mounting to canvasReadiness. Once the answer has been "ready", it stays so until
 * the component unmounts.
 */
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
  const [wasReady, setWasReady] = useState(false)
  useEffect(() => {
    // Time moves in steps: elapsedMs stays 0 until one of the two limits has passed, so the hook
    // doesn't render for every tick.
    const timers = [CANVAS_TELEMETRY_GRACE_MS, CANVAS_LOADING_TIMEOUT_MS].map((ms) =>
      setTimeout(() => setElapsedMs(ms), ms),
    )
    return () => timers.forEach(clearTimeout)
  }, [])
  const readiness = canvasReadiness({ snapshot, hasTelemetry, isOnlineStable, elapsedMs })
  // State is set during render, so the check on wasReady is what keeps this from rendering without
  // end.
  if (readiness === "ready" && !wasReady) setWasReady(true)
  // A device that is added later has its values read while the grower goes on.
  return wasReady ? "ready" : readiness
}
