import { beforeEach, expect, it, vi } from "vitest"
import { useAuthStore } from "@/core/session"
import { createConnectionAdapter, createSqlExecutor } from "@/core/sqlite"
import { createTestConnections } from "@/core/sqlite/testing"
import { makeExpertScope, withReportStore } from "@/history/reports"
import type { TelemetryStats, TelemetryStatsRequest } from "@/live/stats"
import { compareFindings, type ExpertInput, type RankedFinding } from "./model/definition"
import { analyzePeriodSummary } from "./model/periodSummary"
import { findGaps, findSpikes, theilSenSlopePerHour } from "./model/seriesStats"
import { runExpertFromHistory } from "./runExpertFromHistory"

const HOUR = 3600
const hourly = (...values: (number | null)[]) => values.map((v, index) => ({ t: index * HOUR, v }))

function summarise(values: (number | null)[], previous?: (number | null)[]) {
  const device = (series: (number | null)[]) => [
    { deviceId: "d1", sensors: { temp: hourly(...series) }, extras: {} },
  ]
  const input: ExpertInput = {
    range: "24h",
    timezone: "UTC",
    nowSec: 10 * HOUR,
    startSec: 0,
    endSec: 10 * HOUR,
    stepSec: HOUR,
    devices: device(values),
    ...(previous && { previous: device(previous) }),
  }
  const { findings, recommendations } = analyzePeriodSummary(input)
  return {
    recommendations,
    findings: Object.fromEntries(
      findings.map(({ code, textKey, params: { device: _d, sensor: _s, unit: _u, ...rest } }) => [
        code,
        { text: textKey.split(".").at(-1), ...rest },
      ]),
    ),
  }
}

it("tells figures, the change against the period before, the trend and the gaps", () => {
  const { findings } = summarise(
    [20, 20.2, 20.4, null, null, 21, 21.2, null, 21.6, 21.8],
    Array(10).fill(20),
  )
  expect(findings).toEqual({
    series_summary: {
      text: "series_summary",
      min: 20,
      max: 21.8,
      mean: 20.9,
      min_at: "1970-01-01T00:00:00.000Z",
      max_at: "1970-01-01T09:00:00.000Z",
    },
    vs_previous: { text: "vs_previous", delta: 0.9, previous: 20, mean: 20.9 },
    trend: { text: "trend_up", change: 2 },
    gaps: { text: "gaps", count: 1, longest_min: 120 },
  })
})

it.each([
  ["only hours that both have", 3, { delta: 1, previous: 22, mean: 23 }],
  ["nothing when these are too few", 4, undefined],
])("compares of two periods %s", (_, silentHours, expected) => {
  const before = [18, 18, 18, 22, 22, 22]
  const { findings } = summarise(
    before.map((value) => value + 1),
    before.map((value, hour) => (hour < silentHours ? null : value)),
  )
  expect(findings.vs_previous).toEqual(expected && { text: "vs_previous_shared", ...expected })
})

it("finds no trend in a small fall, and nothing at all in silence", () => {
  expect(Object.keys(summarise([20.9, 20.5, 20.1]).findings)).toContain("trend")
  expect(Object.keys(summarise([20, 19.95, 19.9]).findings)).toEqual(["series_summary"])
  expect(summarise([null, null])).toEqual({ findings: {}, recommendations: [] })
})

it("takes no day and night for a trend, nor one odd reading at an end", () => {
  const codes = (values: number[]) => Object.keys(summarise(values).findings)
  const day = [23, 23, 23, 21, 20, 20, 20, 21, 24, 25, 26, 26, 25, 23, 23, 23]
  expect(theilSenSlopePerHour(hourly(...day))).toBeGreaterThan(0.1)
  expect(codes(day)).not.toContain("trend")
  expect(codes(day.map((value, hour) => value + hour / 20))).toContain("trend")
  expect(codes([20, 21, 21, 22, 22, 23, 23, 20])).toContain("trend")
  const nearlyBack = day.map((value, hour) => value + hour / 15)
  expect(summarise(nearlyBack).findings.trend).toEqual({ text: "trend_up", change: 0.9 })
  const untilLightsGoOff = [20, 20, 20, 20, 21, 23, 25, 25, 25, 24, 23, 22]
  expect(codes(untilLightsGoOff)).toContain("trend")
  expect(Object.keys(summarise(untilLightsGoOff, untilLightsGoOff).findings)).not.toContain("trend")
})

it("draws no trend into hours without readings", () => {
  const silence = [null, null, null]
  const rise = [20, 21, 22, 23, 24, 25]
  for (const values of [
    [...rise, ...silence],
    [...silence, ...rise],
  ]) {
    expect(Object.keys(summarise(values).findings)).toEqual(["series_summary", "gaps"])
  }
  expect(summarise([null, null, ...rise, null]).findings.trend).toBeDefined()
})

it.each([
  [
    "one reading that neighbours don't share",
    [20, 20.1, 20, 20.1, 20.2, 20, 27, 20.1, 20, 20.1, 20],
    1,
  ],
  ["a step", [20, 20, 20, 27, 27, 27], 0],
  ["ordinary noise", [20, 20.2, 19.9, 20.1, 20, 20.2, 19.9], 0],
  ["a missing neighbour", [20, null, 27, 20, 20], 0],
])("judges %s", (_, values, expected) => {
  expect(findSpikes(hourly(...values))).toHaveLength(expected)
})

it("takes the median of all slopes", () => {
  expect(theilSenSlopePerHour(hourly(0, 1, 2, 90, 4))).toBe(1)
  expect(theilSenSlopePerHour(hourly(0, 1, 4))).toBe(2)
  expect(theilSenSlopePerHour(hourly(5, null))).toBeNull()
  const many = Array.from({ length: 200 }, (_, index) => Math.sin(index * 7) * 50 + index)
  const slopes = many.flatMap((from, i) => many.slice(i + 1).map((to, j) => (to - from) / (j + 1)))
  slopes.sort((one, other) => one - other)
  const middle = slopes.length / 2
  expect(theilSenSlopePerHour(hourly(...many))).toBeCloseTo(
    (slopes[middle - 1]! + slopes[middle]!) / 2,
    10,
  )
})

it("counts a gap from two missing steps on, also at the ends", () => {
  expect(findGaps(hourly(null, 1, null, null)).map(({ samples }) => samples)).toEqual([2])
})

it("puts the severest finding first, then the largest", () => {
  const finding = (code: string, severity: RankedFinding["severity"], magnitude: number) =>
    ({ code, severity, magnitude }) as RankedFinding
  const sorted = [
    finding("trend", "info", 0),
    finding("gaps", "info", 0),
    finding("spikes", "info", 3),
    finding("low", "attention", 1),
    finding("high", "critical", 0),
  ].sort(compareFindings)
  expect(sorted.map(({ code }) => code)).toEqual(["high", "low", "spikes", "gaps", "trend"])
})

const ana = makeExpertScope("ana", "tent")
const NOW = Date.parse("2026-03-01T10:00:00Z")

const sqlite = createTestConnections()
const store = {
  available: () => true,
  deps: async () => ({
    sqlite,
    native: true,
    makeExecutor: (connection: Parameters<typeof createConnectionAdapter>[0]) =>
      createSqlExecutor(createConnectionAdapter(connection)),
  }),
}
const stored = () => withReportStore(ana, (reports) => reports.list(), store)

/** As many readings from the start as the share says. */
function answer({ start, end, resolution }: TelemetryStatsRequest, share: number): TelemetryStats {
  const step = (Date.parse(end) - Date.parse(start)) / resolution!
  const data = Array.from({ length: resolution! * share }, (_, index): [string, number] => [
    new Date(Date.parse(start) + index * step).toISOString(),
    21,
  ])
  return { bucket_size: step / 1000, series: [{ device_id: "d1", key: "temp_c", data }] }
}

const run = (fetch: (request: TelemetryStatsRequest) => Promise<TelemetryStats>) =>
  runExpertFromHistory(
    {
      expertId: "period_summary",
      origin: "history",
      areaId: "tent",
      deviceIds: ["d1"],
      sensors: ["temp"],
      range: "24h",
      timezone: "UTC",
    },
    ana,
    fetch,
    store,
  )

beforeEach(async () => {
  vi.spyOn(console, "info").mockImplementation(() => {})
  vi.useFakeTimers({ toFake: ["Date"], now: NOW })
  useAuthStore.getState().setAuth({ id: "ana", tenant_id: "tent" }, "token")
  await withReportStore(ana, (reports) => reports.clear(), store)
  return () => vi.useRealTimers()
})

it.each([
  [0.5, "ok", "series_summary"],
  [0.49, "insufficient_data", "coverage_low"],
])("with %d of the readings concludes %s", async (share, verdict, code) => {
  const asked: string[] = []
  const report = await run(async (request) => {
    asked.push(request.start)
    return answer(request, share)
  })
  expect(report).toMatchObject({ verdict, inputDigest: expect.stringMatching(/^[0-9a-f]{64}$/) })
  expect(report.findings.map((finding) => finding.code)).toContain(code)
  expect(asked).toEqual(["2026-02-28T10:00:00.000Z", "2026-02-27T10:00:00.000Z"])
  expect(await stored()).toEqual([report])
})

it("stops when the user changes, without another request and without a report", async () => {
  const fetch = vi.fn(async (request: TelemetryStatsRequest) => {
    useAuthStore.getState().setAuth({ id: "ben", tenant_id: "tent" }, "token-of-ben")
    return answer(request, 1)
  })
  await expect(run(fetch)).rejects.toThrow()
  expect(fetch).toHaveBeenCalledTimes(1)
  expect(await stored()).toEqual([])
})
