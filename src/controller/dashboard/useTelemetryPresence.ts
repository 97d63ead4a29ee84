import { useEffect } from "react"
import { useDashboardTelemetryStore, useDeviceReportsStore } from "@/live/telemetry"

const PRESENCE_STALE_MS = 20_000
const PRESENCE_CHECK_INTERVAL_MS = 3000

/** Shows the controller as offline once it has said nothing itself for a while. */
export function useTelemetryPresence(staleMs = PRESENCE_STALE_MS) {
  useEffect(() => {
    const timer = setInterval(() => {
      const { lastReportAt } = useDeviceReportsStore.getState()
      // A time in the future comes from before the clock was set back: it is no recent one.
      if (lastReportAt > 0 && Math.abs(Date.now() - lastReportAt) > staleMs) {
        useDashboardTelemetryStore.getState().markPresenceStale()
      }
    }, PRESENCE_CHECK_INTERVAL_MS)
    return () => clearInterval(timer)
  }, [staleMs])
}
