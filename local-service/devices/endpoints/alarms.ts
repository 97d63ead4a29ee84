import { Hono } from "hono"
import type { World } from "../../memory"
import type { SessionEnv } from "../../session"
import { linkTo, tagLinksOf, tagsOf } from "../../tags/tags"
import type { Controller, Trigger } from "../controller"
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

  const linksOf = ({ id }: Controller, { subref }: Trigger) =>
    [...tagLinksOf(world)].filter((link) => link.entity_id === id && link.entity_subref === subref)
  const assign = (controller: Controller, trigger: Trigger, slug: string | null) => {
    for (const link of linksOf(controller, trigger)) tagLinksOf(world).delete(link)
    const tag = tagsOf(world).find((candidate) => candidate.slug === slug)
    if (!tag) return
    tagLinksOf(world).add(
      linkTo(tag, controller.tenant_id, "device", controller.id, trigger.subref),
    )
  }
  const withMasters = (controller: Controller, trigger: Trigger) => {
    const ids = linksOf(controller, trigger).map(({ tag_id }) => tag_id)
    const masters = tagsOf(world).filter(({ tag_id }) => ids.includes(tag_id))
    return { ...trigger, masters: masters.map(({ tag_id, slug }) => ({ tag_id, slug })) }
  }
  const unknownGroup = (slug: unknown) =>
    slug !== null && !tagsOf(world).some((tag) => tag.slug === slug)

  routes.get("/devices/:id/triggers", (c) => {
    const controller = deviceOf(world, c)
    return c.json({
      triggers: controller.triggers.map((trigger) => withMasters(controller, trigger)),
    })
  })
  routes.put("/devices/:id/triggers/:subref", async (c) => {
    const { master_slug, active, eval_config } = await c.req.json()
    const controller = deviceOf(world, c)
    const trigger = controller.triggers.find(({ subref }) => subref === c.req.param("subref"))
    if (!trigger) return c.json({ detail: "Trigger not found" }, 404)
    if (typeof active !== "boolean" || typeof eval_config !== "object" || !eval_config) {
      return c.json({ detail: "master_slug, active and eval_config are needed" }, 422)
    }
    if (unknownGroup(master_slug)) return c.json({ detail: "Unknown group" }, 404)
    Object.assign(trigger, { active, eval_config })
    assign(controller, trigger, master_slug)
    return c.json(withMasters(controller, trigger))
  })
  routes.put("/devices/:id/triggers-bulk", async (c) => {
    const { subrefs, master_slug } = await c.req.json()
    if (!Array.isArray(subrefs)) return c.json({ detail: "subrefs must be a list" }, 422)
    if (unknownGroup(master_slug)) return c.json({ detail: "Unknown group" }, 404)
    const controller = deviceOf(world, c)
    const chosen = controller.triggers.filter(({ subref }) => subrefs.includes(subref))
    for (const trigger of chosen) assign(controller, trigger, master_slug)
    return c.json({ assigned: chosen.length })
  })
  return routes
}
