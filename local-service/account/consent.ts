/*
 * Keeps each user's consents and lets the client read and change them. A change may name the
 * revision it was based on; a stale one is answered with 409 and the current state. Granting can
 * have side effects: a one-time credit for some types, and for the terms an end to the session's
 * demand for them.
 */
import { Hono } from "hono"
import type { World } from "../memory"
import { rememberedForUser, type User } from "../people"
import { type SessionEnv, sessionLimitsOf } from "../session"

/** Agreeing to these earns credits, once. */
const EARNING = ["newsletter", "partner_offers"]

interface Consent {
  consent_type: string
  granted: boolean
  policy_version: string | null
  /** Rises with every change. */
  consent_revision: number
  /**
   * Stays true when the consent is withdrawn, so granting it again earns nothing.
   */
  credited: boolean
  credited_at?: string
  updated_at: string
}

interface ConsentChange {
  consent_type: string
  granted: boolean
  local_ai_policy_version?: string
  expected_server_revision?: number
}

/**
 * Stands for a type without a record. Revision 0 lets a client expect 0 for its first change.
 */
const never = (consent_type: string): Consent => ({
  consent_type,
  granted: false,
  policy_version: null,
  consent_revision: 0,
  credited: false,
  updated_at: new Date().toISOString(),
})

export const consentsOf = rememberedForUser(() => [never("local_ai")])

export const hasConsented = (world: World, user: User, type: string) =>
  consentsOf(world, user).some(({ consent_type, granted }) => consent_type === type && granted)

export function consent(world: World) {
  const routes = new Hono<SessionEnv>()

  routes.get("/consent", (c) => c.json({ consents: consentsOf(world, c.get("user")) }))
  routes.put("/consent", async (c) => {
    const { items } = (await c.req.json()) as { items?: ConsentChange[] }
    if (!Array.isArray(items)) return c.json({ detail: "items must be a list" }, 422)
    const consents = consentsOf(world, c.get("user"))
    const known = (type: string) =>
      consents.find(({ consent_type }) => consent_type === type) ?? never(type)

    // Checks all items before the second loop changes any, so one conflict leaves the whole
    // request without effect. An item without an expected revision passes.
    for (const { consent_type, expected_server_revision } of items) {
      const { consent_revision, granted, policy_version } = known(consent_type)
      if ((expected_server_revision ?? consent_revision) === consent_revision) continue
      const detail = {
        consent_type,
        current_revision: consent_revision,
        current_granted: granted,
        local_ai_policy_version: policy_version,
      }
      return c.json({ detail }, 409)
    }
    for (const { consent_type, granted, local_ai_policy_version } of items) {
      const changed = known(consent_type)
      // known() returns either the stored object or a fresh one; a fresh one has to join the list,
      // or the change would be lost.
      if (!consents.includes(changed)) consents.push(changed)
      // Without a new policy version the old one stays. The revision rises even if granted is the
      // same as before.
      Object.assign(changed, {
        granted,
        policy_version: local_ai_policy_version ?? changed.policy_version,
        consent_revision: changed.consent_revision + 1,
        updated_at: new Date().toISOString(),
      })
      if (granted && !changed.credited && EARNING.includes(consent_type)) {
        Object.assign(changed, { credited: true, credited_at: changed.updated_at })
      }
      if (consent_type === "terms" && granted) {
        sessionLimitsOf(world, c.get("user")).termsDemanded = false
      }
    }
    return c.json({ consents })
  })
  return routes
}
