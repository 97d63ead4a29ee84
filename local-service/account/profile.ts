import { Hono } from "hono"
import { remembered, type World } from "../memory"
import { rememberedForUser } from "../people"
import type { SessionEnv } from "../session"

type Preferences = Record<string, unknown>

const DEFAULT_PREFERENCES: Preferences = {
  theme: "auto",
  language: "en",
  timezone: "Europe/Madrid",
  reduce_animations: false,
  overview_room_style: "hologram",
  overview_hologram_color: "logo",
  notif_info_enabled: true,
  notif_warning_enabled: true,
  notif_critical_enabled: true,
}

const CHOSEN: Record<string, Preferences> = {
  "helper@caldrimo.test": { language: "es", theme: "dark" },
  "neighbour@caldrimo.test": { language: "it", theme: "light" },
}

export const profileOf = rememberedForUser((user) => ({
  preferences: { ...DEFAULT_PREFERENCES, ...CHOSEN[user.email] },
}))

/** What the operator changes in the app's built-in marketing configuration. */
export const marketingOf = remembered(() => ({ changes: {} as object }))

/** Off in the app's own configuration. */
const LOCAL_AI = {
  providerEnabled: true,
  tenantEnabled: true,
  visible: true,
  metadata: { name: "Local AI", version: "1.0.0", category: "optional" },
}

export function profile(world: World) {
  const routes = new Hono<SessionEnv>()

  routes.get("/user/preferences", (c) => c.json(profileOf(world, c.get("user")).preferences))
  routes.patch("/user/preferences", async (c) => {
    const file = profileOf(world, c.get("user"))
    file.preferences = { ...file.preferences, ...(await c.req.json()) }
    return c.json(file.preferences)
  })

  // Only what differs from the app's built-in configuration.
  routes.get("/operator/marketing-config", (c) =>
    c.json({
      schemaVersion: "1.0.0",
      tenantId: c.get("user").tenant_id,
      marketing: marketingOf(world).changes,
      features: { registry: { local_ai: LOCAL_AI } },
    }),
  )
  return routes
}
