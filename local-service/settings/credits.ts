import { Hono } from "hono"
import { consentsOf } from "../account/consent"
import type { World } from "../memory"
import type { User } from "../people"
import type { SessionEnv } from "../session"

const DAY_MS = 24 * 60 * 60_000
const MONTHLY = 1000
const FOR_CONSENT = 50

const daysAgo = (days: number) => new Date(Date.now() - days * DAY_MS).toISOString()

/** Newest first. */
export function movementsOf(world: World, user: User) {
  const earned = consentsOf(world, user).flatMap(({ consent_type, credited_at }) =>
    credited_at
      ? [{ id: consent_type, amount: FOR_CONSENT, at: credited_at, what: "consent" }]
      : [],
  )
  const before = [
    { id: "3", amount: -266, at: daysAgo(2), what: "aiSpend" },
    { id: "2", amount: MONTHLY, at: daysAgo(12), what: "monthlyGrant" },
    { id: "1", amount: 500, at: daysAgo(40), what: "onboardingGrant" },
  ]
  return [...earned.reverse(), ...before].map(({ id, amount, at, what }) => ({
    id,
    amount,
    created_at: at,
    description_i18n_key: what === "consent" ? "consent.credited" : `credits.history.${what}`,
    description_params: {},
  }))
}

export function credits(world: World) {
  const routes = new Hono<SessionEnv>()
  routes.get("/credits/balance", (c) => {
    const now = new Date()
    const next = new Date(Date.UTC(now.getUTCFullYear(), now.getUTCMonth() + 1, 1))
    return c.json({
      balance: movementsOf(world, c.get("user")).reduce((sum, { amount }) => sum + amount, 0),
      grade: "plus",
      next_grant: { amount: MONTHLY, date: next.toISOString().slice(0, 10) },
    })
  })
  routes.get("/credits/history", (c) => c.json({ items: movementsOf(world, c.get("user")) }))
  return routes
}
