import { Hono } from "hono"
import type { Consent } from "../people"
import type { SessionEnv } from "../session"
import { fileOf, type World } from "../world"

export function account(world: World) {
  const routes = new Hono<SessionEnv>()

  routes.get("/consent", (c) => c.json({ items: fileOf(world, c.get("user")).consents }))
  routes.put("/consent", async (c) => {
    const { items } = (await c.req.json()) as { items?: Consent[] }
    if (!Array.isArray(items)) return c.json({ detail: "items must be a list" }, 422)
    const file = fileOf(world, c.get("user"))
    for (const item of items) {
      const others = file.consents.filter((known) => known.consent_type !== item.consent_type)
      file.consents = [...others, { ...item, updated_at: new Date().toISOString() }]
      if (item.consent_type === "terms" && item.granted) file.termsDemanded = false
    }
    return c.json({ items: file.consents })
  })

  routes.get("/user/preferences", (c) => c.json(fileOf(world, c.get("user")).preferences))
  routes.patch("/user/preferences", async (c) => {
    const file = fileOf(world, c.get("user"))
    file.preferences = { ...file.preferences, ...(await c.req.json()) }
    return c.json(file.preferences)
  })

  // Only what differs from the app's built-in configuration.
  routes.get("/operator/marketing-config", (c) =>
    c.json({
      schemaVersion: "1.0.0",
      tenantId: c.get("user").tenant_id,
      marketing: world.marketing,
    }),
  )
  return routes
}
