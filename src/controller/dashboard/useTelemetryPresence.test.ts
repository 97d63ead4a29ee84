import { renderHook } from "@testing-library/react"
import { afterEach, beforeEach, expect, it, vi } from "vitest"
import { useDashboardTelemetryStore, useDeviceReportsStore } from "@/live/telemetry"
import { useTelemetryPresence } from "./useTelemetryPresence"

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

it.each([
  ["keeps a controller that spoke of late online", 15_000, -50],
  ["shows a silent controller as offline", 25_000, null],
  ["shows it so too when this device's clock was set back since", -3_600_000, null],
])("%s", (_, ago, rssi) => {
  useDashboardTelemetryStore.getState().resetTelemetry({ wifi_rssi: -50 })
  useDeviceReportsStore.setState({ lastReportAt: Date.now() - ago })
  const { unmount } = renderHook(() => useTelemetryPresence())
  vi.advanceTimersByTime(3000)
  expect(useDashboardTelemetryStore.getState().telemetry.wifi_rssi).toBe(rssi)
  unmount()
})
