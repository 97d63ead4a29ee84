import { Hono } from "hono"
import type { World } from "../../memory"
import { Refused } from "../../refused"
import type { SessionEnv } from "../../session"
import { type Metric, statisticsOf } from "../simulation/statistics"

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

    const series = statisticsOf(world, c.get("user").tenant_id, metrics, times, width)
    return c.json({ bucket_size: width / 1000, series })
  })
  return routes
}
