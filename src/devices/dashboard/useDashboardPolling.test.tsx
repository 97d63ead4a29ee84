import { act, cleanup, renderHook } from "@testing-library/react"
import { afterEach, beforeEach, expect, it, vi } from "vitest"
import { client } from "@/core/http"
import { useDashboardTelemetryStore, useDeviceReportsStore } from "@/live/telemetry"
import { useDashboardPolling } from "./useDashboardPolling"

const START = Date.parse("2026-03-01T10:00:00Z")
const text = (time: number) => new Date(time).toISOString()
let reportedAt: number
let answer: (path: string) => Promise<void>

beforeEach(() => {
  vi.useFakeTimers({ now: START })
  answer = async () => undefined
  client.defaults.adapter = async (config) => {
    await answer(config.url ?? "")
    const states = { wifi_rssi: -50, relay_1_state: config.url?.includes("/first/") }
    const data = config.url?.endsWith("/output")
      ? { states, reported_at: text(reportedAt), sensors_reported_at: text(reportedAt - 1000) }
      : {}
    return { data, status: 200, statusText: "", headers: {}, config }
  }
  useDashboardTelemetryStore.getState().resetTelemetry()
  useDeviceReportsStore.getState().startAnew()
})
afterEach(() => {
  cleanup()
  vi.useRealTimers()
})

const rssi = () => useDashboardTelemetryStore.getState().telemetry.wifi_rssi
const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms))

it("takes only the device's own new reports as a sign of its presence", async () => {
  reportedAt = START - 2000
  renderHook(() => useDashboardPolling("first"))
  await pass(0)
  expect(rssi()).toBe(-50)

  useDashboardTelemetryStore.getState().markPresenceStale()
  await pass(10_000)
  expect(rssi()).toBeNull()
  expect(useDeviceReportsStore.getState().lastReportAt).toBe(START - 2000)

  reportedAt = START + 9000
  await pass(5000)
  expect(rssi()).toBe(-50)
  expect(useDeviceReportsStore.getState().lastReportAt).toBe(START + 15_000)
})

it("knows when it heard the device last after this device's clock was set back", async () => {
  reportedAt = START
  renderHook(() => useDashboardPolling("first"))
  await pass(0)
  vi.setSystemTime(START - 3_600_000)
  reportedAt += 5000
  await pass(5000)
  expect(useDeviceReportsStore.getState().lastReportAt).toBe(Date.now())
})

it("doesn't show a device that was unplugged hours ago as present", async () => {
  reportedAt = START - 3 * 3_600_000
  renderHook(() => useDashboardPolling("first"))
  await pass(0)
  expect(useDashboardTelemetryStore.getState().telemetry.out_1_state).toBe(true)
  expect(rssi()).toBeUndefined()
})

it("drops a late answer of the device that was open before", async () => {
  reportedAt = START
  let release = () => {}
  const late = new Promise<void>((resolve) => {
    release = resolve
  })
  answer = async (path) => (path.includes("/first/") ? late : undefined)
  const { rerender } = renderHook(({ id }) => useDashboardPolling(id), {
    initialProps: { id: "first" },
  })
  rerender({ id: "second" })
  await pass(0)
  release()
  await pass(100)
  expect(useDashboardTelemetryStore.getState().telemetry.out_1_state).toBe(false)
})

it("asks no more over a slow connection until it has its answers", async () => {
  const asked = vi.fn()
  answer = async (path) => {
    asked(path)
    await new Promise((resolve) => setTimeout(resolve, 14_000))
  }
  renderHook(() => useDashboardPolling("first"))
  await pass(13_000)
  expect(asked).toHaveBeenCalledTimes(3)
  await pass(3000)
  expect(asked).toHaveBeenCalledTimes(6)
})

it("doesn't take sensors for silent where this device's clock is ahead", async () => {
  const AHEAD = 10 * 60_000
  const sensorsAt = () => useDashboardTelemetryStore.getState().telemetry.sensors_reported_at
  reportedAt = START - AHEAD
  renderHook(() => useDashboardPolling("first"))
  await pass(0)
  reportedAt += 5000
  await pass(5000)
  expect(sensorsAt()).toBe(START + 4000)
  // The same report once more doesn't make the sensors newer.
  await pass(5000)
  expect(sensorsAt()).toBe(START + 4000)
})
