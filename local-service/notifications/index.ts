/*
 * Joins the user's notification routes with control routes that send a notification and list push
 * tokens.
 */
import { Hono } from "hono"
import type { World } from "../memory"
import { usersNamed } from "../people"
import type { Subsystem } from "../subsystem"
import { endpoints } from "./endpoints"
import { notify, pushTokensOf } from "./inbox"

function control(world: World) {
  const routes = new Hono()
  routes.post("/notifications", async (c) => {
    const { user, ...content } = await c.req.json()
    // The defaults come before the request's content, so an empty request sends "Hello" to
    // everybody. An address that nobody has reaches no one.
    notify(world, usersNamed(world, user), {
      level: "info",
      event_type: "note",
      title: "Hello",
      body: "",
      ...content,
    })
    return c.json({})
  })
  routes.get("/push/:user", (c) =>
    c.json(usersNamed(world, c.req.param("user")).flatMap((one) => [...pushTokensOf(world, one)])),
  )
  return routes
}

export const notifications: Subsystem = { api: endpoints, control }
