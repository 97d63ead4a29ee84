import { computeVpdKpa } from "@/live/records"
import { readTimestamp, type TelemetryStats } from "@/live/stats"
import { HistorySensorCatalog, type HistorySensorId, isValidHistoryValue } from "./catalogue"

export interface HistoryPoint {
  /** Milliseconds since the epoch. */
  t: number
  v: number
}

export type SensorPoints = ReadonlyMap<HistorySensorId, HistoryPoint[]>

/** Device, then sensor. Points are in order, one for each moment. */
export type SensorSeriesMap = ReadonlyMap<string, SensorPoints>

const SENSOR_OF_KEY = new Map(
  HistorySensorCatalog.flatMap(({ id, keys }) =>
    keys.map((key, rank) => [key, { id, rank }] as const),
  ),
)

interface RawList {
  rank: number
  points: HistoryPoint[]
}

export function sensorSeriesFromStats(stats: TelemetryStats): SensorSeriesMap {
  const found = new Map<string, Map<HistorySensorId, RawList[]>>()
  for (const { device_id, key, data } of stats.series) {
    const sensor = SENSOR_OF_KEY.get(key)
    if (!sensor) continue
    const lists = found.get(device_id) ?? new Map<HistorySensorId, RawList[]>()
    found.set(device_id, lists)
    const points = data.flatMap(([time, v]) => {
      if (v === null || !isValidHistoryValue(sensor.id, v)) return []
      const t = readTimestamp(time)
      return t === null ? [] : [{ t, v }]
    })
    lists.set(sensor.id, [...(lists.get(sensor.id) ?? []), { rank: sensor.rank, points }])
  }
  return new Map(
    [...found].map(([device, lists]) => [
      device,
      new Map([...lists].map(([sensor, raw]) => [sensor, merge(raw)])),
    ]),
  )
}

/** Of several keys for one sensor the fullest wins each moment, then the preferred one. */
function merge(lists: RawList[]): HistoryPoint[] {
  const ordered = lists.toSorted(
    (one, other) => other.points.length - one.points.length || one.rank - other.rank,
  )
  const byTime = new Map<number, HistoryPoint>()
  for (const { points } of ordered) {
    for (const point of points) if (!byTime.has(point.t)) byTime.set(point.t, point)
  }
  return [...byTime.values()].sort((one, other) => one.t - other.t)
}

function deriveVpdSeries(
  temperature: readonly HistoryPoint[] | undefined,
  humidity: readonly HistoryPoint[] | undefined,
): HistoryPoint[] {
  if (!temperature || !humidity) return []
  const humidityAt = new Map(humidity.map(({ t, v }) => [t, v]))
  return temperature.flatMap(({ t, v }) => {
    const vpd = computeVpdKpa(v, humidityAt.get(t) ?? null)
    if (vpd === null || !isValidHistoryValue("vpd", vpd)) return []
    return [{ t, v: Math.round(vpd * 1000) / 1000 }]
  })
}

export function pointsOfSensor(
  points: SensorPoints | undefined,
  sensor: HistorySensorId,
): HistoryPoint[] {
  if (sensor === "vpd") return deriveVpdSeries(points?.get("temp"), points?.get("humidity"))
  return points?.get(sensor) ?? []
}
