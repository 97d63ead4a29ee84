import { randomUUID } from "node:crypto"
import { type Context, Hono } from "hono"
import type { World } from "../memory"
import { rememberedForUser } from "../people"
import { Refused } from "../refused"
import type { SessionEnv } from "../session"

const assistantSettingsOf = rememberedForUser((user) => ({
  chat_model_tier: "pro",
  tasks: [
    { name: "Morning report of all rooms", status: "enabled" },
    { name: "Compare the rooms' energy every Sunday", status: "paused" },
  ].map((task) => {
    const at = "2026-01-12T08:00:00Z"
    return {
      ...task,
      task_id: randomUUID(),
      tenant_id: user.tenant_id,
      task_type: "scheduled",
      created_at: at,
      updated_at: at,
      expires_at: null,
    }
  }),
}))

export function assistantSettings(world: World) {
  const routes = new Hono<SessionEnv>()
  const tasksOf = (c: Context<SessionEnv>) => assistantSettingsOf(world, c.get("user")).tasks
  const taskOf = (c: Context<SessionEnv>) => {
    const found = tasksOf(c).find(({ task_id }) => task_id === c.req.param("id"))
    if (!found) throw new Refused(404, "Task not found")
    return found
  }

  routes.get("/auto-tasks", (c) => c.json({ items: tasksOf(c) }))
  routes.patch("/auto-tasks/:id", async (c) => {
    const { status } = await c.req.json()
    if (status !== "enabled" && status !== "paused") throw new Refused(422, "Unknown status")
    return c.json(Object.assign(taskOf(c), { status, updated_at: new Date().toISOString() }))
  })
  routes.delete("/auto-tasks/:id", (c) => {
    tasksOf(c).splice(tasksOf(c).indexOf(taskOf(c)), 1)
    return c.body(null, 204)
  })

  routes.get("/user-config/chat-tier", (c) => {
    const { chat_model_tier } = assistantSettingsOf(world, c.get("user"))
    return c.json({ chat_model_tier })
  })
  routes.put("/user-config/chat-tier", async (c) => {
    const { chat_model_tier } = await c.req.json()
    if (!["pro", "eco"].includes(chat_model_tier)) throw new Refused(422, "Unknown tier")
    assistantSettingsOf(world, c.get("user")).chat_model_tier = chat_model_tier
    return c.json({ chat_model_tier })
  })
  return routes
}
