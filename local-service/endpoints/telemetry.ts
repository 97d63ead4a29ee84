import { Hono } from "hono"
import { Refused } from "../refused"
import type { SessionEnv } from "../session"
import { type Controller, reportAt } from "../simulation/controller"
import type { World } from "../world"

const HISTORY_MS = 30 * 86_400_000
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

interface Metric {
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

export function telemetry(world: World) {
  const routes = new Hono<SessionEnv>()
  routes.get("/telemetry/stats", (c) => {
    const metrics: Metric[] = JSON.parse(c.req.query("metrics") ?? "[]")
    const start = Date.parse(c.req.query("start") ?? "")
    const end = Date.parse(c.req.query("end") ?? "")
    const resolution = Number(c.req.query("resolution") ?? 500)
    if (!(start < end) || !(resolution > 0) || resolution > 5000) {
      throw new Refused(422, "start, end or resolution can't be used")
    }
    const width = Math.max(1000, Math.ceil((end - start) / resolution / 1000) * 1000)
    const times: number[] = []
    for (let time = Math.ceil(start / width) * width; time <= end; time += width) times.push(time)

    const series = world.controllers
      .filter(({ tenant_id }) => tenant_id === c.get("user").tenant_id)
      .flatMap((controller) => {
        const own = metrics.filter(
          ({ device_id, key }) =>
            [controller.id, controller.device_id].includes(device_id) &&
            Object.hasOwn(SOURCES, key),
        )
        return own.length > 0 ? seriesOf(controller, own, times, width) : []
      })
    return c.json({ bucket_size: width / 1000, series })
  })
  return routes
}
