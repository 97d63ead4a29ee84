/*
 * Puts together the setup of a new controller: the service's routes, the controller's own network
 * under a path of its own, and control routes to read and change the controller's state.
 */
import { Hono } from "hono"
import type { Subsystem } from "../subsystem"
import { accessPoint } from "./accessPoint"
import { claims } from "./claims"
import { endpoints } from "./endpoints"
import { type NewController, newControllerOf } from "./newController"

export const provisioning: Subsystem = {
  api: (world) => endpoints(world).route("/", claims(world)),
  open(world) {
    const routes = new Hono()
    routes.get("/api/v1/health", (c) => c.json({ status: "ok" }))
    routes.route("/__controller/api", accessPoint(world))
    return routes
  },
  control(world) {
    const routes = new Hono()
    routes.get("/new-controller", (c) => c.json(newControllerOf(world)))
    routes.patch("/new-controller", async (c) => {
      // Merges into the current controller, so fields not sent keep their values. A shorter
      // registerMs, for instance, counts from the next password on, and the controller that
      // follows has the defaults again.
      Object.assign(newControllerOf(world), (await c.req.json()) as Partial<NewController>)
      return c.json({})
    })
    return routes
  },
}
