import type { ExpertFinding, ExpertRecommendation, ExpertVerdict } from "@/history/reports"
import type { HistoryRangeId, HistorySensorId } from "@/history/sensors"

/** One value for each step of the grid, or null where nothing was read. Times are in seconds. */
export type GridSeries = readonly { t: number; v: number | null }[]

export interface DeviceGrid {
  deviceId: string
  sensors: Partial<Record<HistorySensorId, GridSeries>>
  /** Telemetry beside the sensors, by its own key. */
  extras: Record<string, GridSeries>
}

export interface ExpertInput {
  range: HistoryRangeId
  startSec: number
  endSec: number
  stepSec: number
  nowSec: number
  timezone: string
  devices: DeviceGrid[]
  /** The period before, for experts that compare. */
  previous?: DeviceGrid[]
}

/** The larger the magnitude, the earlier a finding stands among equally severe ones. */
export type RankedFinding = ExpertFinding & { magnitude: number }

export interface ExpertAnalysis {
  verdict: ExpertVerdict
  findings: RankedFinding[]
  recommendations: ExpertRecommendation[]
}

export interface ExpertDefinition {
  id: string
  /** Part of the digest: two versions never give the same one. */
  version: string
  name: string
  titleKey: string
  summaryKey: string
  surfaces: readonly ("history" | "area" | "tab")[]
  needs: {
    sensors: readonly HistorySensorId[]
    minCoveragePct: number
    reference: boolean
    comparePrevious: boolean
  }
  defaultRange: HistoryRangeId
  analyze: (input: ExpertInput) => ExpertAnalysis
}

const SEVERITY_RANK = { info: 0, attention: 1, critical: 2 }

export function compareFindings(one: RankedFinding, other: RankedFinding): number {
  const bySeverity = SEVERITY_RANK[other.severity] - SEVERITY_RANK[one.severity]
  if (bySeverity !== 0) return bySeverity
  if (one.magnitude !== other.magnitude) return other.magnitude - one.magnitude
  return one.code < other.code ? -1 : Number(one.code > other.code)
}
