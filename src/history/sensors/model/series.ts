import type { HistorySensorId } from "./catalogue"

const HOUR_MS = 3_600_000

export const HISTORY_RANGES = [
  { id: "6h", ms: 6 * HOUR_MS },
  { id: "24h", ms: 24 * HOUR_MS },
  { id: "7d", ms: 7 * 24 * HOUR_MS },
  { id: "30d", ms: 30 * 24 * HOUR_MS },
  { id: "90d", ms: 90 * 24 * HOUR_MS },
] as const

export type HistoryRangeId = (typeof HISTORY_RANGES)[number]["id"]

export function isHistoryRangeId(value: unknown): value is HistoryRangeId {
  return HISTORY_RANGES.some(({ id }) => id === value)
}

export function historyRangeMs(range: string): number {
  return HISTORY_RANGES.find(({ id }) => id === range)?.ms ?? 24 * HOUR_MS
}

/** One line of the chart. */
export interface HistorySeriesRef {
  device: string
  sensor: HistorySensorId
}

export function isSameSeries(one: HistorySeriesRef, other: HistorySeriesRef): boolean {
  return one.device === other.device && one.sensor === other.sensor
}

export const seriesId = ({ device, sensor }: HistorySeriesRef) => `${device}:${sensor}`
