import { QueryClient, QueryClientProvider } from "@tanstack/react-query"
import { act, renderHook, waitFor } from "@testing-library/react"
import { beforeEach, expect, it, onTestFinished, vi } from "vitest"
import { client } from "@/core/http"
import { useAuthStore } from "@/core/session"
import type { HistorySeriesRef } from "@/history/sensors"
import { insertGapBreaks, type TimeWindow, withDetail } from "./model/chartPoints"
import { useHistoryLatestValues } from "./useHistoryLatestValues"
import { useHistoryLines } from "./useHistoryLines"

const MINUTE = 60_000
const HOUR = 60 * MINUTE
const at = (...minutes: number[]) => minutes.map((minute) => ({ t: minute * MINUTE, v: minute }))
const minutesOf = (points: readonly ({ t: number } | null)[]) =>
  points.map((point) => point && point.t / MINUTE)

it.each([
  ["an hour is missing", at(0, 2, 4, 64), 2, [0, 2, 4, null, 64]],
  ["one bucket is missing", at(0, 2, 6), 2, [0, 2, 6]],
  ["two points leave only the bucket to judge by", at(0, 10), 2, [0, null, 10]],
  ["nothing says how close readings are", at(0, 10), 0, [0, 10]],
])("breaks a line where %s", (_, points, bucketMinutes, expected) => {
  expect(minutesOf(insertGapBreaks(points, bucketMinutes * MINUTE))).toEqual(expected)
})

it("puts finer points into the whole line, and leaves its gaps", () => {
  const line = (...minutes: (number | null)[]) =>
    minutes.map((m) => (m === null ? null : { t: m * MINUTE, v: m, lo: m, hi: m }))
  const window = { start: 15 * MINUTE, end: 35 * MINUTE }
  const whole = line(0, 10, 20, 30, null, 60, 70)
  expect(minutesOf(withDetail(whole, line(16, 18, 34), window))).toEqual([
    0,
    10,
    16,
    18,
    34,
    null,
    60,
    70,
  ])
  expect(minutesOf(withDetail(line(0, 10, 20, 40), [], window))).toEqual([0, 10, null, 40])
})

interface Asked {
  device: string
  start: number
  end: number
}
let asked: Asked[] = []
let answer: (request: Asked) => number | Promise<number> = () => 21
/** By how much the service's clock is ahead of this device's. */
let aheadMs = 0
const justBefore = ({ end }: Asked) => end - MINUTE
let readingAt = justBefore

beforeEach(() => {
  asked = []
  answer = () => 21
  aheadMs = 0
  readingAt = justBefore
  useAuthStore.getState().setAuth({ id: "ana", tenant_id: "tent" }, "token")
  client.defaults.adapter = async (config) => {
    const [metric] = JSON.parse(config.params.metrics)
    const request = {
      device: metric.device_id,
      start: Date.parse(config.params.start),
      end: Date.parse(config.params.end),
    }
    asked.push(request)
    const value = await answer(request)
    const data = [[new Date(readingAt(request)).toISOString(), value]]
    const series = [{ device_id: request.device, key: "temp_c", data }]
    const headers = { date: new Date(Date.now() + aheadMs).toUTCString() }
    return { data: { bucket_size: 60, series }, status: 200, statusText: "", headers, config }
  }
})

interface Shown {
  series: HistorySeriesRef[]
  view: TimeWindow | null
  rangeMs?: number
}

function withCache<Props, Result>(hook: (props: Props) => Result, initialProps: Props) {
  const cache = new QueryClient({ defaultOptions: { queries: { retry: false } } })
  return renderHook(hook, {
    initialProps,
    wrapper: ({ children }) => <QueryClientProvider client={cache}>{children}</QueryClientProvider>,
  })
}

const show = (initialProps: Shown) =>
  withCache((shown: Shown) => useHistoryLines({ rangeMs: 24 * HOUR, ...shown }), initialProps)

const tent: HistorySeriesRef[] = [{ device: "tent", sensor: "temp" }]
const shelf: HistorySeriesRef[] = [{ device: "shelf", sensor: "temp" }]
const valuesOf = (lines: ReturnType<typeof useHistoryLines>) =>
  lines.points.map((points) => points.map((point) => point?.v))

it("asks for finer data only once a view rests, and keeps the line meanwhile", async () => {
  const { result, rerender } = show({ series: tent, view: null })
  await waitFor(() => expect(result.current.status).toBe("ready"))
  vi.useFakeTimers({ shouldAdvanceTime: true })
  const end = result.current.window!.end
  for (let step = 1; step <= 10; step++) {
    rerender({ series: tent, view: { start: end - 12 * HOUR + step, end } })
    await act(() => vi.advanceTimersByTimeAsync(50))
    expect(valuesOf(result.current)).toEqual([[21]])
  }
  expect(asked).toHaveLength(1)
  await act(() => vi.advanceTimersByTimeAsync(300))
  expect(asked.slice(1)).toEqual([{ device: "tent", start: end - 12 * HOUR + 10, end }])
  vi.useRealTimers()
})

it("never shows one device's line as another's", async () => {
  const { result, rerender } = show({ series: tent, view: null })
  await waitFor(() => expect(valuesOf(result.current)).toEqual([[21]]))
  answer = () => new Promise(() => {})
  rerender({ series: shelf, view: null })
  expect(result.current).toMatchObject({ status: "loading", points: [[]] })
  rerender({ series: [...shelf, ...tent], view: null })
  expect(valuesOf(result.current)).toEqual([[], [21]])
})

it("knows a line that an earlier range has lent, also when the wanted one can't be read", async () => {
  const both = [...tent, ...shelf]
  const { result, rerender } = show({ series: both, view: null })
  await waitFor(() => expect(result.current.isIncomplete).toBe(false))
  expect(result.current.isOfRange).toEqual([true, true])
  let fail = (_: Error) => {}
  answer = ({ device }) => (device === "tent" ? 22 : new Promise((_, reject) => (fail = reject)))
  rerender({ series: both, view: null, rangeMs: 90 * 24 * HOUR })
  expect(result.current).toMatchObject({ status: "loading", isIncomplete: true })
  await waitFor(() => expect(result.current.isOfRange).toEqual([true, false]))
  expect(result.current.isIncomplete).toBe(true)
  fail(new Error("gone"))
  await waitFor(() => expect(result.current.status).toBe("error"))
  expect(result.current).toMatchObject({ isIncomplete: false, isOfRange: [true, false] })
  expect(valuesOf(result.current)).toEqual([[22], [21]])
})

it("never shows one user's lines or latest values to the next", async () => {
  const { result } = withCache(
    () => [
      useHistoryLines({ series: tent, view: null, rangeMs: 24 * HOUR }),
      ...useHistoryLatestValues(["tent"]),
    ],
    undefined,
  )
  await waitFor(() =>
    expect(result.current).toMatchObject([{ status: "ready" }, { kind: "known" }]),
  )
  answer = () => new Promise(() => {})
  act(() => useAuthStore.getState().setAuth({ id: "ben", tenant_id: "tent" }, "token-of-ben"))
  expect(result.current).toMatchObject([{ status: "loading", points: [[]] }, { kind: "loading" }])
})

it("keeps what is known when a part can't be read, and says so", async () => {
  const { result, rerender } = show({ series: tent, view: null })
  await waitFor(() => expect(result.current.status).toBe("ready"))
  answer = () => Promise.reject(new Error("gone"))
  const end = result.current.window!.end
  rerender({ series: tent, view: { start: end - 2 * HOUR, end } })
  await waitFor(() => expect(result.current.status).toBe("error"))
  expect(valuesOf(result.current)).toEqual([[21]])
})

it("lets time go on while a silent device adds no points", async () => {
  const lastReport = Date.now() - 3 * HOUR
  readingAt = () => lastReport
  const { result } = show({ series: tent, view: null })
  await waitFor(() => expect(result.current.status).toBe("ready"))
  const { end } = result.current.window!
  await waitFor(() => expect(Date.now()).toBeGreaterThan(end))
  result.current.refetch()
  await waitFor(() => expect(result.current.window!.end).toBeGreaterThan(end))
})

it("doesn't call a line live whose refresh failed", async () => {
  const { result } = show({ series: tent, view: null })
  await waitFor(() => expect(result.current.status).toBe("ready"))
  answer = () => Promise.reject(new Error("gone"))
  result.current.refetch()
  await waitFor(() => expect(result.current.status).toBe("error"))
  expect(valuesOf(result.current)).toEqual([[21]])
  answer = () => 22
  result.current.refetch()
  await waitFor(() => expect(result.current.status).toBe("ready"))
})

it.each([
  ["the window is shown again", false],
  ["a long look at a part ends", true],
])("doesn't take last night's data for the present when %s", async (_, isZoomed) => {
  const { result, rerender } = withCache(
    ({ view }) => ({
      lines: useHistoryLines({ series: tent, view, rangeMs: 24 * HOUR }),
      tiles: useHistoryLatestValues(["tent"])[0],
    }),
    { view: null as TimeWindow | null },
  )
  await waitFor(() => expect(result.current.lines.status).toBe("ready"))
  const { end } = result.current.lines.window!
  if (isZoomed) rerender({ view: { start: end - 2 * HOUR, end } })
  vi.useFakeTimers({ toFake: ["Date"], now: end + 8 * HOUR })
  onTestFinished(() => void vi.useRealTimers())
  const answers: (() => void)[] = []
  answer = () => new Promise((resolve) => answers.push(() => resolve(22)))
  if (isZoomed) rerender({ view: null })
  else act(() => void window.dispatchEvent(new Event("visibilitychange")))

  const old = { status: "loading", isIncomplete: true }
  await waitFor(() => expect(result.current.lines).toMatchObject(old))
  if (!isZoomed) expect(result.current.tiles).toMatchObject({ age: "awaited" })
  for (const send of answers) send()
  await waitFor(() => expect(result.current.lines.status).toBe("ready"))
  expect(result.current.lines.window!.end).toBeGreaterThanOrEqual(end + 8 * HOUR)
})

it.each([
  ["behind", 24 * HOUR],
  ["ahead", -24 * HOUR],
])("shows the present where this device's clock is %s", async (_, ahead) => {
  aheadMs = ahead
  const { result } = withCache(
    () => ({
      lines: useHistoryLines({ series: tent, view: null, rangeMs: 24 * HOUR }),
      tiles: useHistoryLatestValues(["tent"])[0],
    }),
    undefined,
  )
  await waitFor(() => expect(result.current).toMatchObject({ tiles: { kind: "known" } }))
  await waitFor(() => expect(result.current.lines.status).toBe("ready"))
  const isPresent = ({ end }: TimeWindow) => Math.abs(end - Date.now() - ahead) < MINUTE
  expect(isPresent(result.current.lines.window!)).toBe(true)
  expect(asked.filter(isPresent)).toHaveLength(2)
})
