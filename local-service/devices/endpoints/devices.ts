import { Hono } from "hono"
import type { World } from "../../memory"
import { Refused } from "../../refused"
import type { SessionEnv } from "../../session"
import type { Controller } from "../controller"
import { controllersOf, deviceOf, ofTenant } from "../controllers"
import { DASHBOARDS } from "../seed"
import { reportAt } from "../simulation/report"
import { isOnline } from "../simulation/simulator"

function recordOf(controller: Controller) {
  const { id, device_id, tenant_id, name, dashboard_id, device_type, driver_type } = controller
  const online = isOnline(controller)
  return {
    id,
    device_id,
    tenant_id,
    name,
    status: online ? "online" : "offline",
    dashboard_id,
    device_type,
    driver_type,
    mqtt_client_id: device_id,
    has_critical_alert: controller.alarms.some(
      ({ active, severity }) => active && severity === "critical",
    ),
    rssi: online ? controller.rssi : null,
    fw_components: controller.firmware,
  }
}

function lastReport(controller: Controller) {
  const { metrics, states } = reportAt(controller, controller.lastReportAt)
  const at = new Date(controller.lastReportAt).toISOString()
  return {
    telemetry: { metrics, timestamp: at },
    output: { states, reported_at: at, sensors_reported_at: at },
  }
}

export function devices(world: World) {
  const routes = new Hono<SessionEnv>()

  routes.get("/devices/mvp", (c) => c.json({ devices: ofTenant(world, c).map(recordOf) }))
  routes.get("/devices/snapshot", (c) =>
    c.json({
      items: ofTenant(world, c).map((one) => ({ device_id: one.id, ...lastReport(one) })),
    }),
  )
  routes.get("/devices/:id", (c) => c.json(recordOf(deviceOf(world, c))))
  routes.put("/devices/:id", async (c) => {
    const controller = deviceOf(world, c)
    const { name, driver_config } = await c.req.json()
    if (name !== undefined) {
      if (typeof name !== "string" || !name.trim()) throw new Refused(422, "Name is empty")
      controller.name = name
    }
    if (driver_config?.dashboard_id) controller.dashboard_id = driver_config.dashboard_id
    return c.json(recordOf(controller))
  })
  routes.delete("/devices/:id", (c) => {
    const controllers = controllersOf(world)
    controllers.splice(controllers.indexOf(deviceOf(world, c)), 1)
    return c.body(null, 204)
  })

  routes.get("/devices/:id/firmware-components", (c) =>
    c.json({ components: deviceOf(world, c).firmware }),
  )
  routes.get("/devices/:id/telemetry/latest", (c) => {
    const controller = deviceOf(world, c)
    return c.json({ device_id: controller.id, ...lastReport(controller).telemetry })
  })
  routes.get("/devices/:id/output", (c) => {
    const controller = deviceOf(world, c)
    return c.json({ device_id: controller.id, ...lastReport(controller).output })
  })

  routes.get("/dashboards/:id", (c) => {
    const dashboard_id = c.req.param("id")
    const definition = DASHBOARDS[dashboard_id]
    if (!definition) throw new Refused(404, "Dashboard not found")
    const created_at = "2026-01-12T09:00:00Z"
    return c.json({
      dashboard_id,
      schema_version: "1.0",
      definition,
      tenant_id: null,
      created_at,
      updated_at: created_at,
    })
  })
  return routes
}
