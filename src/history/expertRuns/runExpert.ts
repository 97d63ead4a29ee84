import { logger } from "@/core/log"
import type { ExpertReport } from "@/history/reports"
import { type HistoryRangeId, type HistorySensorId, historyRangeMs } from "@/history/sensors"
import type { TelemetryStats, TelemetryStatsRequest } from "@/live/stats"
import { expertInputDigest } from "./inputDigest"
import {
  compareFindings,
  type DeviceGrid,
  type ExpertAnalysis,
  type ExpertDefinition,
  type ExpertInput,
} from "./model/definition"
import {
  computeCoverage,
  deviceGrids,
  gridRawKeys,
  makeTelemetryGrid,
  type TelemetryGrid,
} from "./model/grid"
import type { ExpertRegistry } from "./model/registry"
import { checkRunContext, type ExpertRunContext } from "./model/runContext"

const EXPERT_RESOLUTION_BY_RANGE: Record<HistoryRangeId, number> = {
  "6h": 72,
  "24h": 288,
  "7d": 672,
  "30d": 720,
  "90d": 720,
}

export interface ExpertRunDeps {
  registry: ExpertRegistry
  telemetry: { fetch: (request: TelemetryStatsRequest) => Promise<TelemetryStats> }
  reports: { save: (report: ExpertReport) => Promise<void> }
  clock: () => Date
  newId: () => string
}

export async function runExpert(deps: ExpertRunDeps, given: unknown): Promise<ExpertReport> {
  const context = checkRunContext(given)
  const definition = deps.registry.get(context.expertId)
  const now = deps.clock().getTime()
  const length = historyRangeMs(context.range)
  const sensors = [...(context.sensors ?? definition.needs.sensors)]
  const resolution = EXPERT_RESOLUTION_BY_RANGE[context.range]
  const read = (start: number, end: number) =>
    fetchGridTelemetry(deps, { deviceIds: context.deviceIds, sensors, start, end, resolution })

  const { grid, devices } = await read(now - length, now)
  const nowSec = Math.floor(now / 1000)
  const input: ExpertInput = {
    range: context.range,
    startSec: grid.startSec,
    endSec: nowSec,
    stepSec: grid.stepSec,
    nowSec,
    timezone: context.timezone,
    devices,
  }
  if (definition.needs.comparePrevious) {
    input.previous = (await read(now - 2 * length, now - length)).devices
  }

  const report = await buildExpertReport({
    definition,
    context,
    sensors,
    input,
    now,
    id: deps.newId(),
  })
  await deps.reports.save(report)
  logger.scoped("experts-run").info({
    expert: definition.id,
    version: definition.version,
    durationMs: deps.clock().getTime() - now,
    verdict: report.verdict,
  })
  return report
}

interface GridRequest {
  deviceIds: readonly string[]
  sensors: readonly HistorySensorId[]
  start: number
  end: number
  resolution: number
}

async function fetchGridTelemetry(
  { telemetry }: Pick<ExpertRunDeps, "telemetry">,
  { deviceIds, sensors, start, end, resolution }: GridRequest,
): Promise<{ grid: TelemetryGrid; devices: DeviceGrid[] }> {
  const keys = gridRawKeys(sensors)
  const stats = await telemetry.fetch({
    metrics: deviceIds.flatMap((device_id) => keys.map((key) => ({ device_id, key }))),
    start: new Date(start).toISOString(),
    end: new Date(end).toISOString(),
    resolution,
  })
  const step = stats.bucket_size || Math.ceil((end - start) / 1000 / resolution)
  const grid = makeTelemetryGrid(Math.floor(start / 1000), Math.floor(end / 1000), step)
  return { grid, devices: deviceGrids({ stats, deviceIds, sensors, grid }) }
}

interface Run {
  definition: ExpertDefinition
  context: ExpertRunContext
  sensors: HistorySensorId[]
  input: ExpertInput
  now: number
  id: string
}

async function buildExpertReport(run: Run): Promise<ExpertReport> {
  const { definition, context, sensors, input, now, id } = run
  const coverage = computeCoverage(input.devices, sensors)
  const { verdict, findings, recommendations } =
    coverage.pct < definition.needs.minCoveragePct
      ? tooLittleData(coverage.pct)
      : definition.analyze(input)
  return {
    id,
    expertId: definition.id,
    expertVersion: definition.version,
    createdAt: new Date(now).toISOString(),
    origin: context.origin,
    scope: context.scope,
    context: {
      areaId: context.areaId,
      deviceIds: context.deviceIds,
      sensors,
      range: {
        start: new Date(now - historyRangeMs(context.range)).toISOString(),
        end: new Date(now).toISOString(),
      },
      targetsId: null,
      timezone: context.timezone,
    },
    inputDigest: await expertInputDigest(definition.version, input),
    coverage,
    verdict,
    findings: findings.toSorted(compareFindings).map(({ magnitude: _, ...finding }) => finding),
    recommendations,
  }
}

function tooLittleData(pct: number): ExpertAnalysis {
  return {
    verdict: "insufficient_data",
    findings: [
      {
        code: "coverage_low",
        severity: "attention",
        textKey: "experts.common.coverage_low",
        params: { pct: Math.round(pct) },
        evidence: [],
        magnitude: 100 - pct,
      },
    ],
    recommendations: [],
  }
}
