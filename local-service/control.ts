import { Hono } from "hono"
import { letTimePass } from "./calendar"
import { faultsOf, matchesPath, requestsOf } from "./faults"
import type { World } from "./memory"
import { usersNamed } from "./people"
import { hubOf } from "./realtime"
import { sessionLimitsOf } from "./session"

/** Steers what every subsystem stands on. tests/service.ts is the typed client. */
export function control(world: World) {
  const routes = new Hono()

  routes.post("/reset", (c) => {
    world.reset()
    return c.json({})
  })
  routes.post("/time", async (c) => {
    letTimePass((await c.req.json()).ms)
    return c.json({})
  })
  routes.get("/requests", (c) => {
    const pattern = c.req.query("path") ?? ""
    return c.json(requestsOf(world).filter((request) => matchesPath(pattern, request.path)))
  })
  routes.delete("/requests", (c) => {
    requestsOf(world).length = 0
    return c.json({})
  })
  routes.post("/faults", async (c) => {
    faultsOf(world).push(await c.req.json())
    return c.json({})
  })
  routes.delete("/faults", (c) => {
    faultsOf(world).length = 0
    return c.json({})
  })

  routes.post("/sessions/expire", async (c) => {
    const { user } = await c.req.json()
    for (const one of usersNamed(world, user)) {
      sessionLimitsOf(world, one).tokensValidFrom = Date.now() + 1
    }
    return c.json({})
  })
  routes.post("/sessions/revoke", async (c) => {
    const { user } = await c.req.json()
    for (const one of usersNamed(world, user)) {
      sessionLimitsOf(world, one).revokedUntil = Date.now() + 1
    }
    return c.json({})
  })
  routes.post("/terms", async (c) => {
    const { user } = await c.req.json()
    for (const one of usersNamed(world, user)) sessionLimitsOf(world, one).termsDemanded = true
    return c.json({})
  })
  routes.post("/sockets/drop", async (c) => {
    const { user } = await c.req.json()
    for (const one of usersNamed(world, user)) hubOf(world).drop(one.id)
    return c.json({})
  })
  return routes
}
