import { Hono } from "hono"
import { remembered, type World } from "../memory"
import { rememberedForUser, type User } from "../people"
import { type SessionEnv, sessionLimitsOf } from "../session"

interface Consent {
  consent_type: string
  granted: boolean
  updated_at: string
  [member: string]: unknown
}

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

const profileOf = rememberedForUser((user) => ({
  preferences: { ...DEFAULT_PREFERENCES, ...CHOSEN[user.email] },
  consents: [] as Consent[],
}))

export const hasConsented = (world: World, user: User, type: string) =>
  profileOf(world, user).consents.some(
    ({ consent_type, granted }) => consent_type === type && granted,
  )

/** What the operator changes in the app's built-in marketing configuration. */
export const marketingOf = remembered(() => ({ changes: {} as object }))

export function profile(world: World) {
  const routes = new Hono<SessionEnv>()

  routes.get("/consent", (c) => c.json({ items: profileOf(world, c.get("user")).consents }))
  routes.put("/consent", async (c) => {
    const { items } = (await c.req.json()) as { items?: Consent[] }
    if (!Array.isArray(items)) return c.json({ detail: "items must be a list" }, 422)
    const file = profileOf(world, c.get("user"))
    for (const item of items) {
      const others = file.consents.filter((known) => known.consent_type !== item.consent_type)
      file.consents = [...others, { ...item, updated_at: new Date().toISOString() }]
      if (item.consent_type === "terms" && item.granted) {
        sessionLimitsOf(world, c.get("user")).termsDemanded = false
      }
    }
    return c.json({ items: file.consents })
  })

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
    }),
  )
  return routes
}
