import { randomUUID } from "node:crypto"
import { Hono } from "hono"
import type { Notification, User } from "../people"
import { Refused } from "../refused"
import type { SessionEnv } from "../session"
import { fileOf, type World } from "../world"

export function notify(
  world: World,
  users: User[],
  content: Pick<Notification, "level" | "event_type" | "title" | "body">,
) {
  for (const user of users) {
    const notification: Notification = {
      ...content,
      id: randomUUID(),
      read_at: null,
      created_at: new Date().toISOString(),
    }
    fileOf(world, user).notifications.unshift(notification)
    world.hub.ring(user.id, notification)
  }
}

export function notifications(world: World) {
  const routes = new Hono<SessionEnv>()
  routes.get("/notifications", (c) => c.json(fileOf(world, c.get("user")).notifications))
  routes.post("/notifications/:id/read", (c) => {
    const found = fileOf(world, c.get("user")).notifications.find(
      (notification) => notification.id === c.req.param("id"),
    )
    if (!found) return c.json({ detail: "Notification not found" }, 404)
    found.read_at ??= new Date().toISOString()
    return c.json(found)
  })

  routes.post("/notifications/push/subscriptions", async (c) => {
    const { token, platform } = await c.req.json()
    if (!token || platform !== "android") throw new Refused(422, "platform and token are needed")
    const file = fileOf(world, c.get("user"))
    file.pushTokens = [...new Set([...file.pushTokens, token])]
    return c.json({}, 201)
  })
  routes.delete("/notifications/push/subscriptions", async (c) => {
    const { token } = await c.req.json()
    const file = fileOf(world, c.get("user"))
    file.pushTokens = file.pushTokens.filter((known) => known !== token)
    return c.body(null, 204)
  })
  return routes
}
