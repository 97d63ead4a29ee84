import { queryOptions, useQuery } from "@tanstack/react-query"
import { askForPresent } from "@/core/clock"
import { readOf } from "@/core/reads"
import {
  fetchTelemetryStats,
  listSensorMetaKeys,
  statsToSeries,
  TelemetryError,
  type TrendPoint,
} from "@/live/stats"
import {
  computeTrendWindow,
  TREND_MIN_SPAN,
  type TrendMetric,
  type Trends,
  type TrendWindow,
  trendsFromSeries,
} from "./model/trends"

const RESOLUTION = 90
const REFRESH_MS = 60_000

export interface OverviewTrends {
  status: "idle" | "loading" | "ready" | "error"
  trends: Trends
  window: TrendWindow | null
}

interface OverviewTrendsInput {
  deviceId: string
  hours: number
  enabled: boolean
}

const trendQuery = (deviceId: string, hours: number) =>
  queryOptions({
    queryKey: ["overview-trends", deviceId, hours],
    queryFn: () => askForPresent((now) => readTrends(deviceId, hours, now)),
    staleTime: REFRESH_MS / 2,
    refetchInterval: REFRESH_MS,
  })

export function useOverviewTrends({
  deviceId,
  hours,
  enabled,
}: OverviewTrendsInput): OverviewTrends {
  const active = enabled && deviceId !== ""
  const trend = useQuery({ ...trendQuery(deviceId, hours), enabled: active })
  const read = readOf(trend)
  if (!active) return { status: "idle", trends: {}, window: null }
  if (read.kind === "failed") return { status: "error", trends: {}, window: null }
  if (read.kind !== "known") return { status: "loading", trends: {}, window: null }
  // Lines that end some time ago are still those of that time.
  return { status: read.outdated ? "error" : "ready", ...read.data }
}

async function readTrends(deviceId: string, hours: number, now: number) {
  if (!deviceId) throw new TelemetryError("UNKNOWN", { reason: "no_device" })
  const window = computeTrendWindow(now, hours)
  const stats = await fetchTelemetryStats({
    metrics: listSensorMetaKeys().map((key) => ({ device_id: deviceId, key })),
    start: new Date(window.startSec * 1000).toISOString(),
    end: new Date(window.endSec * 1000).toISOString(),
    resolution: RESOLUTION,
  })
  return { trends: trendsFromSeries(statsToSeries(stats, deviceId)), window }
}

export interface TrendSparklineInput {
  points: TrendPoint[] | undefined
  window: TrendWindow | null
  hours: number
  status: OverviewTrends["status"]
  minSpan: number
}

export function trendSparklineInput(
  metric: TrendMetric,
  { trends, window, status }: OverviewTrends,
  hours: number,
): TrendSparklineInput {
  return { points: trends[metric], window, hours, status, minSpan: TREND_MIN_SPAN[metric] }
}
