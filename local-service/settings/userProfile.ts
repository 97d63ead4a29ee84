import { Hono } from "hono"
import type { User } from "../people"
import { Refused } from "../refused"
import type { SessionEnv } from "../session"

const JOINED = "2025-03-14T09:30:00Z"

function profileOf({ uid: _, ...user }: User) {
  return { ...user, created_at: JOINED, updated_at: new Date().toISOString() }
}

export function userProfile() {
  const routes = new Hono<SessionEnv>()
  routes.get("/users/me", (c) => c.json(profileOf(c.get("user"))))
  routes.put("/users/me", async (c) => {
    const { name } = await c.req.json()
    const isName = typeof name === "string" && name.trim() !== "" && [...name].length <= 255
    if (!isName) throw new Refused(422, "name must have 1 to 255 characters")
    return c.json(profileOf(Object.assign(c.get("user"), { name: name.trim() })))
  })
  return routes
}
