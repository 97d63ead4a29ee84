import { queryOptions, type UseQueryResult } from "@tanstack/react-query"
import { askForPresent } from "@/core/clock"
import { HISTORY_SENSOR_RAW_KEYS, type HistorySensorId } from "@/history/sensors"
import { fetchTelemetryStats } from "@/live/stats"
import {
  buildSeriesPoints,
  type ChartPoints,
  latestValuesByDevice,
  type TimeWindow,
} from "./model/chartPoints"
import type { DeviceLines } from "./model/lineKeys"

const DAY_MS = 86_400_000
const HALF_HOURS_A_DAY = 48
const LINE_QUERY_RESOLUTION = 720
const STALE_MS = 30_000
const REFRESH_MS = 60_000
const OLD_MS = 2 * REFRESH_MS

interface StatsQuery {
  device: string
  keys: readonly string[]
  window: TimeWindow
  resolution: number
}

const fetchStats = ({ device, keys, window, resolution }: StatsQuery) =>
  fetchTelemetryStats({
    metrics: keys.map((key) => ({ device_id: device, key })),
    start: new Date(window.start).toISOString(),
    end: new Date(window.end).toISOString(),
    resolution,
  })

export const latestValuesQuery = (owner: string, device: string) =>
  queryOptions({
    queryKey: ["history-v2-sensors", owner, device],
    queryFn: async (): Promise<[HistorySensorId, number][]> => {
      const stats = await askForPresent((end) =>
        fetchStats({
          device,
          keys: HISTORY_SENSOR_RAW_KEYS,
          window: { start: end - DAY_MS, end },
          resolution: HALF_HOURS_A_DAY,
        }),
      )
      return [...(latestValuesByDevice(stats).get(device) ?? [])]
    },
    staleTime: STALE_MS,
    refetchInterval: REFRESH_MS,
    refetchOnWindowFocus: true,
  })

export const LINES_KEY = "history-v2-lines"

/** Plain data: it is stored between starts. */
export interface DeviceLinesResult {
  bySensor: [HistorySensorId, ChartPoints][]
  window: TimeWindow
}

interface LineQuery {
  owner: string
  lines: DeviceLines
  rangeMs: number
  /** A part of the range, in finer detail. */
  zoom: TimeWindow | null
  isLive: boolean
}

export const lineQuery = ({ owner, lines, rangeMs, zoom, isLive }: LineQuery) =>
  queryOptions({
    // Stored reads find the device and the zoom by their places in the key.
    queryKey: [
      LINES_KEY,
      owner,
      lines.device,
      lines.rawKeys,
      lines.sensors.toSorted(),
      rangeMs,
      zoom?.start ?? null,
      zoom?.end ?? null,
      LINE_QUERY_RESOLUTION,
    ] as const,
    queryFn: async (): Promise<DeviceLinesResult> => {
      const { device, rawKeys, sensors } = lines
      const { stats, window } = await askForPresent(async (end) => {
        const window = zoom ?? { start: end - rangeMs, end }
        const asked = { device, keys: rawKeys, window, resolution: LINE_QUERY_RESOLUTION }
        return { stats: await fetchStats(asked), window }
      })
      const points = buildSeriesPoints(
        stats,
        sensors.map((sensor) => ({ device, sensor })),
      )
      return { bySensor: sensors.map((sensor, index) => [sensor, points[index]!]), window }
    },
    staleTime: STALE_MS,
    refetchInterval: isLive && !zoom && REFRESH_MS,
    refetchOnWindowFocus: isLive && !zoom,
    ...(zoom && { gcTime: 5 * REFRESH_MS }),
  })

type Result = Pick<UseQueryResult, "data" | "dataUpdatedAt" | "isError" | "isFetching" | "isPaused">

/** Without a network the second attempt waits for it, which may take hours. */
export const hasFailed = ({ isError, isPaused }: Result) => isError || isPaused

/** An old answer doesn't stand for the present while a newer one is on its way. */
export function isAwaited(result: Result): boolean {
  if (hasFailed(result)) return false
  return !result.data || (result.isFetching && Date.now() - result.dataUpdatedAt > OLD_MS)
}

export interface KnownLine {
  points: ChartPoints
  window: TimeWindow
}

export function lineOf(
  result: DeviceLinesResult | undefined,
  sensor: HistorySensorId,
): KnownLine | null {
  const points = result?.bySensor.find(([id]) => id === sensor)?.[1]
  return result && points ? { points, window: result.window } : null
}
