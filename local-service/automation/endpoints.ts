import { randomUUID } from "node:crypto"
import { Hono } from "hono"
import { ofTenant } from "../devices/controllers"
import { isOnline } from "../devices/simulation/simulator"
import type { World } from "../memory"
import { Refused } from "../refused"
import type { SessionEnv } from "../session"
import { CAPABILITIES } from "./capabilities"
import { flowsOf, problemOf } from "./flows"

export function endpoints(world: World) {
  const routes = new Hono<SessionEnv>()
  const own = (tenant: string) => flowsOf(world).filter(({ tenant_id }) => tenant_id === tenant)

  routes.get("/logic/automations", (c) => c.json(own(c.get("user").tenant_id)))
  routes.get("/logic/automations/capabilities", (c) => c.json(CAPABILITIES))
  routes.get("/logic/automations/:id", (c) => {
    const found = own(c.get("user").tenant_id).find(({ id }) => id === c.req.param("id"))
    if (!found) throw new Refused(404, "Automation not found")
    return c.json(found)
  })
  routes.post("/logic/automations/validate", async (c) => {
    const error = problemOf(await c.req.json())
    return c.json(error ? { valid: false, error } : { valid: true })
  })
  routes.post("/logic/automations", async (c) => {
    const flow = await c.req.json()
    const error = problemOf(flow)
    if (error) throw new Refused(422, error)
    const saved = { ...flow, id: randomUUID(), tenant_id: c.get("user").tenant_id }
    flowsOf(world).push(saved)
    return c.json(saved, 201)
  })

  routes.get("/logic/devices/catalog", (c) =>
    c.json(
      ofTenant(world, c).map((controller) => ({
        device_id: controller.id,
        name: controller.name,
        online: isOnline(controller),
        dashboard_id: controller.dashboard_id,
        entities: [],
      })),
    ),
  )
  return routes
}
