/*
 * Plays the controller's own network during setup. The phone calls health, may scan for networks,
 * starts a pairing and sends the home network's password; joinHomeNetwork then closes this network
 * and opens it again if joining fails.
 */
import { Hono } from "hono"
import type { World } from "../memory"
import { joinHomeNetwork, NETWORKS, newControllerOf, startPairing } from "./newController"

/** What the controller itself answers on its own network. */
export function accessPoint(world: World) {
  const routes = new Hono()
  // Stands before the routes so that it guards them. The controller is looked up per request,
  // because takeOwnership puts another in its place.
  routes.use(async (c, next) => {
    if (!newControllerOf(world).accessPointOpen) return c.text("The network is closed", 503)
    await next()
  })
  routes.get("/health", (c) => {
    const controller = newControllerOf(world)
    const { mac, unitId, networkRefused } = controller
    // This reading has an effect: scan answers 503 until health has been called on the open
    // network.
    controller.phoneJoined = true
    return c.json({ mac, unit: unitId, wifi: networkRefused ? "AUTH_FAILED" : "CONNECTING" })
  })
  // A phone isn't back on a reopened network until somebody has joined it there.
  routes.get("/scan", (c) =>
    newControllerOf(world).phoneJoined
      ? c.json(NETWORKS)
      : c.text("The phone is on another network", 503),
  )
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
