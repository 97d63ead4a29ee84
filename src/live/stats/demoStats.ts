import type { TelemetryStatsRequest } from "./fetchTelemetryStats"
import type { TelemetryStats } from "./model/series"

const HOUR_MS = 3_600_000

/** Typical level by day and by night, and how far readings stray from it. */
const LEVELS: Record<string, { day: number; night: number; spread: number }> = {
  temp_c: { day: 26, night: 20.5, spread: 0.6 },
  temp2_c: { day: 25, night: 20, spread: 0.6 },
  humidity: { day: 58, night: 66, spread: 2 },
  co2: { day: 1050, night: 620, spread: 40 },
  output_lp: { day: 90, night: 0, spread: 0 },
  output_fo: { day: 65, night: 35, spread: 4 },
  output_fi: { day: 45, night: 25, spread: 4 },
  day_mode: { day: 1, night: 0, spread: 0 },
}

function readScenario(): string {
  const named = (window as { __expertsScenario?: unknown }).__expertsScenario
  return typeof named === "string"
    ? named
    : (new URLSearchParams(window.location.search).get("scenario") ?? "")
}

/** The same moment and key always give the same reading. */
function noise(key: string, time: number): number {
  let hash = Math.floor(time / 60_000)
  for (const letter of key) hash = Math.imul(hash ^ letter.charCodeAt(0), 0x9e3779b1)
  return ((hash ^ (hash >>> 15)) >>> 0) / 0xffffffff - 0.5
}

function isMissing(scenario: string, time: number, end: number): boolean {
  if (scenario === "equipo_offline_3h") return time > end - 3 * HOUR_MS
  if (scenario === "pocos_datos") return time < end - HOUR_MS / 2
  return false
}

export function demoStats({
  metrics,
  start,
  end,
  resolution = 500,
}: TelemetryStatsRequest): TelemetryStats {
  const scenario = readScenario()
  const [from, to] = [Date.parse(start), Date.parse(end)]
  const bucketSize = Math.max(1, Math.ceil((to - from) / 1000 / resolution))
  const times: number[] = []
  for (let time = from; time <= to; time += bucketSize * 1000) times.push(time)

  const series = metrics.flatMap(({ device_id, key }) => {
    const level = LEVELS[key]
    if (!level) return []
    const data = times.map((time): [string, number | null] => {
      const shifted = scenario === "cambio_de_hora" && time > (from + to) / 2
      const hour = new Date(time + (shifted ? HOUR_MS : 0)).getUTCHours()
      const typical = hour >= 6 && hour < 22 ? level.day : level.night
      const value = typical + noise(key, time) * 2 * level.spread
      return [new Date(time).toISOString(), isMissing(scenario, time, to) ? null : value]
    })
    return [{ device_id, key, data }]
  })
  return { bucket_size: bucketSize, series }
}
