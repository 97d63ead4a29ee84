import type { World } from "../../memory"
import type { Controller } from "../controller"
import { controllersOf } from "../controllers"
import { reportAt } from "./report"

const HISTORY_MS = 90 * 86_400_000
const SAMPLES_IN_A_BUCKET = 4

/** The keys that controllers report their history under; other aliases have no series. */
const SOURCES: Record<string, string> = {
  temp_c: "actual_temperature",
  temp2_c: "temp2_c",
  humidity: "actual_humidity",
  co2: "co2_ppm",
  output_fo: "fan_out_pct",
  output_fi: "fan_in_pct",
  output_lp: "light_pct",
  light_raw: "light_raw",
  day_mode: "day_mode",
}

function valuesAt(controller: Controller, at: number): Record<string, unknown> {
  const { metrics, states } = reportAt(controller, at)
  const { temperature, humidity, ...others } = metrics
  return { actual_temperature: temperature, actual_humidity: humidity, ...others, ...states }
}

export interface Metric {
  device_id: string
  key: string
}

function seriesOf(controller: Controller, metrics: Metric[], times: number[], width: number) {
  const oldest = Date.now() - HISTORY_MS
  const series = metrics.map((metric) => ({ ...metric, data: [] as [string, number | null][] }))
  for (const time of times) {
    const known = time >= oldest && time <= controller.lastReportAt
    const samples = Array.from({ length: known ? SAMPLES_IN_A_BUCKET : 0 }, (_, index) =>
      valuesAt(
        controller,
        Math.min(time + (width * index) / SAMPLES_IN_A_BUCKET, controller.lastReportAt),
      ),
    )
    for (const { key, data } of series) {
      const values = samples.map((sample) => sample[SOURCES[key] ?? ""])
      const numbers = values.filter((value) => typeof value === "number")
      const mean = numbers.reduce((sum, value) => sum + value, 0) / numbers.length
      data.push([new Date(time).toISOString(), numbers.length > 0 ? Number(mean.toFixed(2)) : null])
    }
  }
  return series
}

/** Means of each metric of a tenant's controllers, in buckets that begin at `times`. */
export function statisticsOf(
  world: World,
  tenantId: string,
  metrics: Metric[],
  times: number[],
  width: number,
) {
  return controllersOf(world)
    .filter(({ tenant_id }) => tenant_id === tenantId)
    .flatMap((controller) => {
      const own = metrics.filter(
        ({ device_id, key }) =>
          [controller.id, controller.device_id].includes(device_id) && Object.hasOwn(SOURCES, key),
      )
      return own.length > 0 ? seriesOf(controller, own, times, width) : []
    })
}
