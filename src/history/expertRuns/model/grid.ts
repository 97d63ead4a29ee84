import type { ExpertCoverage } from "@/history/reports"
import {
  type HistorySensorId,
  historySensorRawKeys,
  pointsOfSensor,
  sensorSeriesFromStats,
} from "@/history/sensors"
import { statsToSeries, type TelemetryStats } from "@/live/stats"
import type { DeviceGrid, GridSeries } from "./definition"

/** The controller's own idea of day and night. */
const EXTRA_KEY = "day_mode"

export interface TelemetryGrid {
  startSec: number
  stepSec: number
  count: number
}

export function gridRawKeys(sensors: readonly HistorySensorId[]): string[] {
  return [...new Set(sensors.flatMap(historySensorRawKeys)), EXTRA_KEY]
}

export function makeTelemetryGrid(start: number, end: number, step: number): TelemetryGrid {
  const stepSec = Math.max(1, Math.floor(step))
  const startSec = Math.floor(start / stepSec) * stepSec
  return { startSec, stepSec, count: Math.max(0, Math.ceil((end - startSec) / stepSec)) }
}

/** Of several values in one step the last stays. */
function fillGridSeries(
  values: readonly { t: number; v: number }[],
  { startSec, stepSec, count }: TelemetryGrid,
): GridSeries {
  const byStep = new Map(values.map(({ t, v }) => [Math.floor(t / stepSec) * stepSec, v]))
  return Array.from({ length: count }, (_, index) => {
    const t = startSec + index * stepSec
    return { t, v: byStep.get(t) ?? null }
  })
}

interface GridInput {
  stats: TelemetryStats
  deviceIds: readonly string[]
  sensors: readonly HistorySensorId[]
  grid: TelemetryGrid
}

export function deviceGrids({ stats, deviceIds, sensors, grid }: GridInput): DeviceGrid[] {
  const series = sensorSeriesFromStats(stats)
  return deviceIds.map((deviceId) => {
    const extra = statsToSeries(stats, deviceId).find(({ sensorKey }) => sensorKey === EXTRA_KEY)
    const points = extra?.points.map(({ time, value }) => ({ t: time, v: value })) ?? []
    return {
      deviceId,
      sensors: Object.fromEntries(
        sensors.map((sensor) => {
          const known = pointsOfSensor(series.get(deviceId), sensor)
          const seconds = known.map(({ t, v }) => ({ t: Math.floor(t / 1000), v }))
          return [sensor, fillGridSeries(seconds, grid)]
        }),
      ),
      extras: { [EXTRA_KEY]: fillGridSeries(points, grid) },
    }
  })
}

export function computeCoverage(
  devices: readonly DeviceGrid[],
  sensors: readonly HistorySensorId[],
): ExpertCoverage {
  const samples = devices.flatMap((device) => sensors.flatMap((id) => device.sensors[id] ?? []))
  const expected = samples.length
  const present = samples.filter(({ v }) => v !== null).length
  return { expected, present, pct: expected === 0 ? 0 : (present / expected) * 100 }
}
