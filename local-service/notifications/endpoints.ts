/*
 * Lets the signed-in user list notifications, mark one as read, and register or remove a phone for
 * push messages. The handlers work on the user's own inbox and token set, which live in the
 * world's memory.
 */
import { Hono } from "hono"
import type { World } from "../memory"
import { Refused } from "../refused"
import type { SessionEnv } from "../session"
import { inboxOf, pushTokensOf } from "./inbox"

export function endpoints(world: World) {
  const routes = new Hono<SessionEnv>()
  routes.get("/notifications", (c) => c.json(inboxOf(world, c.get("user"))))
  routes.post("/notifications/:id/read", (c) => {
    // Searches the caller's inbox alone, so another user's notification gets the same 404 as an
    // unknown id.
    const found = inboxOf(world, c.get("user")).find(
      (notification) => notification.id === c.req.param("id"),
    )
    if (!found) return c.json({ detail: "Notification not found" }, 404)
    // Keeps the time of the first reading when the request is repeated.
    found.read_at ??= new Date().toISOString()
    return c.json(found)
  })

  routes.post("/notifications/push/subscriptions", async (c) => {
    const { token, platform } = await c.req.json()
    if (!token || platform !== "android") throw new Refused(422, "platform and token are needed")
    // A set, so registering the same token twice leaves one entry.
    pushTokensOf(world, c.get("user")).add(token)
    return c.json({}, 201)
  })
  routes.delete("/notifications/push/subscriptions", async (c) => {
    const { token } = await c.req.json()
    pushTokensOf(world, c.get("user")).delete(token)
    return c.body(null, 204)
  })
  return routes
}
