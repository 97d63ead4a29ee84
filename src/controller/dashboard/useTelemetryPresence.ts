import { useEffect } from "react"
import { ageOf, serviceNow } from "@/core/clock"
import { useDashboardTelemetryStore, useDeviceReportsStore } from "@/live/telemetry"

const PRESENCE_STALE_MS = 20_000
const PRESENCE_CHECK_INTERVAL_MS = 3000

/** Shows the controller as offline once it has said nothing itself for a while. */
export function useTelemetryPresence(staleMs = PRESENCE_STALE_MS) {
  useEffect(() => {
    const timer = setInterval(() => {
      const { lastReportAt } = useDeviceReportsStore.getState()
      if (lastReportAt > 0 && ageOf(lastReportAt, serviceNow()) > staleMs) {
        useDashboardTelemetryStore.getState().markPresenceStale()
      }
    }, PRESENCE_CHECK_INTERVAL_MS)
    return () => clearInterval(timer)
  }, [staleMs])
}
