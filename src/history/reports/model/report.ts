import type { HistoryRangeId, HistorySensorId } from "@/history/sensors"
import type { ExpertScope } from "./scope"

export type ExpertVerdict = "ok" | "attention" | "critical" | "insufficient_data"
export type FindingSeverity = "info" | "attention" | "critical"

/** Values for a text; sensors, devices and times are turned into words when it is shown. */
export type TextParams = Record<string, string | number>

/** As ISO texts. */
export interface EvidenceWindow {
  start: string
  end: string
}

export interface ExpertEvidence {
  device: string
  sensor: HistorySensorId
  stat: "min" | "max" | "mean" | "count" | "slope"
  value: number
  window: EvidenceWindow
}

export interface ExpertFinding {
  code: string
  severity: FindingSeverity
  textKey: string
  params: TextParams
  evidence: ExpertEvidence[]
}

export type ExpertAction =
  | {
      kind: "open_history"
      areaId: string | null
      series: { deviceId: string; sensor: HistorySensorId }[]
      range: HistoryRangeId
    }
  | { kind: "rerun"; expertId: string }

export interface ExpertRecommendation {
  code: string
  textKey: string
  params: TextParams
  /** Without one it only informs. */
  action?: ExpertAction
}

export interface ExpertCoverage {
  expected: number
  present: number
  pct: number
}

export type ExpertOrigin = "tab" | "history" | "area" | "device" | "overview"

/** Stored as JSON, with the members in this order. */
export interface ExpertReport {
  id: string
  expertId: string
  expertVersion: string
  createdAt: string
  origin: ExpertOrigin
  scope: ExpertScope
  context: {
    areaId: string | null
    deviceIds: string[]
    sensors: HistorySensorId[]
    range: EvidenceWindow
    targetsId: null
    timezone: string
  }
  inputDigest: string
  coverage: ExpertCoverage
  verdict: ExpertVerdict
  findings: ExpertFinding[]
  recommendations: ExpertRecommendation[]
}
