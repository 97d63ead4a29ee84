import { Hono } from "hono"
import type { World } from "../../memory"
import type { SessionEnv } from "../../session"
import { tagsOf } from "../../tags/tags"
import type { Trigger } from "../controller"
import { deviceOf } from "../controllers"
import { acknowledgeAlarm } from "../simulation/thresholds"

export function alarms(world: World) {
  const routes = new Hono<SessionEnv>()

  routes.get("/devices/:id/alarms", (c) => {
    const controller = deviceOf(world, c)
    const activeOnly = c.req.query("active_only") === "true"
    const page = Number(c.req.query("page") ?? 1)
    const size = Number(c.req.query("size") ?? 50)
    const found = controller.alarms.filter((alarm) => alarm.active || !activeOnly)
    const items = found.slice((page - 1) * size, page * size)
    return c.json({ items, total: found.length, page, size })
  })
  routes.post("/devices/:id/alarms/:alarmId/ack", (c) => {
    const found = deviceOf(world, c).alarms.find((alarm) => alarm.id === c.req.param("alarmId"))
    if (!found) return c.json({ detail: "Alarm not found" }, 404)
    acknowledgeAlarm(found)
    return c.json(found)
  })

  const assign = (trigger: Trigger, slug: string | null) => {
    const tag = tagsOf(world).find((candidate) => candidate.slug === slug)
    trigger.masters = tag ? [{ tag_id: tag.tag_id, slug: tag.slug }] : []
  }
  const unknownGroup = (slug: unknown) =>
    slug !== null && !tagsOf(world).some((tag) => tag.slug === slug)

  routes.get("/devices/:id/triggers", (c) => c.json({ triggers: deviceOf(world, c).triggers }))
  routes.put("/devices/:id/triggers/:subref", async (c) => {
    const { master_slug, active, eval_config } = await c.req.json()
    const trigger = deviceOf(world, c).triggers.find(
      (candidate) => candidate.subref === c.req.param("subref"),
    )
    if (!trigger) return c.json({ detail: "Trigger not found" }, 404)
    if (typeof active !== "boolean" || typeof eval_config !== "object" || !eval_config) {
      return c.json({ detail: "master_slug, active and eval_config are needed" }, 422)
    }
    if (unknownGroup(master_slug)) return c.json({ detail: "Unknown group" }, 404)
    Object.assign(trigger, { active, eval_config })
    assign(trigger, master_slug)
    return c.json(trigger)
  })
  routes.put("/devices/:id/triggers-bulk", async (c) => {
    const { subrefs, master_slug } = await c.req.json()
    if (!Array.isArray(subrefs)) return c.json({ detail: "subrefs must be a list" }, 422)
    if (unknownGroup(master_slug)) return c.json({ detail: "Unknown group" }, 404)
    const chosen = deviceOf(world, c).triggers.filter(({ subref }) => subrefs.includes(subref))
    for (const trigger of chosen) assign(trigger, master_slug)
    return c.json({ assigned: chosen.length })
  })
  return routes
}
