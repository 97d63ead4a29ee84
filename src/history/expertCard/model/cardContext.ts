import { type ExpertScope, scopeKey } from "@/history/reports"
import {
  type HistoryRangeId,
  type HistorySensorId,
  type HistorySeriesRef,
  seriesId,
} from "@/history/sensors"

interface CardInput {
  scope: ExpertScope
  areaId: string
  areaDeviceIds: readonly string[]
  series: readonly HistorySeriesRef[]
  range: HistoryRangeId
}

interface CardContext {
  deviceIds: string[]
  sensors: HistorySensorId[]
  key: string
}

/** Only what the chart shows of this area counts. */
export function expertCardContext(input: CardInput): CardContext {
  const { scope, areaId, areaDeviceIds, range } = input
  const own = input.series.filter(({ device }) => areaDeviceIds.includes(device))
  return {
    deviceIds: [...new Set(own.map(({ device }) => device))].sort(),
    sensors: [...new Set(own.map(({ sensor }) => sensor))].sort(),
    key: [scopeKey(scope), areaId, own.map(seriesId).sort().join(","), range].join("|"),
  }
}
