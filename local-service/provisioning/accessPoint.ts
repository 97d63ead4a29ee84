import { Hono } from "hono"
import type { World } from "../memory"
import { joinHomeNetwork, NETWORKS, newControllerOf, startPairing } from "./newController"

/** What the controller itself answers on its own network. */
export function accessPoint(world: World) {
  const routes = new Hono()
  routes.use(async (c, next) => {
    if (!newControllerOf(world).accessPointOpen) return c.text("The network is closed", 503)
    await next()
  })
  routes.get("/health", (c) => {
    const { mac, unitId, networkRefused } = newControllerOf(world)
    return c.json({ mac, unit: unitId, wifi: networkRefused ? "AUTH_FAILED" : "CONNECTING" })
  })
  routes.get("/scan", (c) => c.json(NETWORKS))
  routes.post("/provision-start", (c) =>
    c.json({ pairing_code: startPairing(newControllerOf(world)) }),
  )
  routes.post("/bootstrap-ca", (c) => c.json({}))
  routes.post("/config", async (c) => {
    const { ssid, pass } = await c.req.json()
    joinHomeNetwork(newControllerOf(world), String(ssid), String(pass))
    return c.json({})
  })
  return routes
}
