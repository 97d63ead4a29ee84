/*
 * Trades Firebase sign-ins for the service's own sessions. A token leads to an account, and the
 * account's uid leads to a user, who may not exist yet: then the exchange fails until
 * /auth/register has made one. Refreshing checks the limit that a global logout sets, and two
 * further routes send mails.
 */
import { randomUUID } from "node:crypto"
import { Hono } from "hono"
import type { World } from "../memory"
import { type User, usersOf } from "../people"
import { hubOf } from "../realtime"
import { requireSession, sessionLimitsOf } from "../session"
import { issueToken, readToken } from "../tokens"
import { type Account, accountsOf } from "./accounts"
import { sendMail } from "./mail"

/**
 * The uid links user and account inside the service and is left out of the answer.
 */
function sessionOf(user: User) {
  const { uid: _, ...record } = user
  return {
    user: record,
    access_token: issueToken("access", user.id, { tenant_id: user.tenant_id }),
    refresh_token: issueToken("refresh", user.id),
    token_type: "bearer",
  }
}

export function auth(world: World) {
  const routes = new Hono()
  // An unreadable token yields no claims, so the lookup finds nobody and the callers answer 401.
  const accountOf = (token: unknown): Account | undefined => {
    const claims = readToken(String(token), "firebase")
    return accountsOf(world).find((account) => account.uid === claims?.sub)
  }
  const userOf = (account: Account) => usersOf(world).find((user) => user.uid === account.uid)

  routes.post("/auth/firebase-token", async (c) => {
    const account = accountOf((await c.req.json()).firebase_token)
    if (!account) return c.json({ detail: "Invalid Firebase token" }, 401)
    const user = userOf(account)
    return user
      ? c.json(sessionOf(user))
      : c.json({ detail: "Missing tenant_id claim in Firebase token" }, 401)
  })

  routes.post("/auth/register", async (c) => {
    const account = accountOf((await c.req.json()).firebase_token)
    if (!account) return c.json({ detail: "Invalid Firebase token" }, 401)
    const known = userOf(account)
    // Registering twice is harmless: the second call answers 200 with the existing user, not 201
    // with another tenant.
    if (known) return c.json(sessionOf(known))
    // Each newcomer gets a tenant of their own and is its admin.
    const user: User = {
      id: randomUUID(),
      tenant_id: randomUUID(),
      uid: account.uid,
      email: account.email,
      name: account.displayName || account.email,
      role: "admin",
    }
    usersOf(world).push(user)
    return c.json(sessionOf(user), 201)
  })

  routes.post("/auth/refresh", async (c) => {
    const claims = readToken(String((await c.req.json()).refresh_token), "refresh")
    const user = usersOf(world).find((candidate) => candidate.id === claims?.sub)
    if (!claims || !user || claims.issued < sessionLimitsOf(world, user).revokedUntil) {
      return c.json({ detail: "Invalid refresh token" }, 401)
    }
    return c.json(sessionOf(user))
  })

  routes.post("/auth/logout-global", requireSession(world), (c) => {
    const user = c.get("user")
    // The extra millisecond catches tokens issued in the very moment of the logout: at 5000 the
    // limit is 5001, so one stamped 5000 is refused on refresh and one stamped 5001 passes.
    sessionLimitsOf(world, user).revokedUntil = Date.now() + 1
    hubOf(world).drop(user.id)
    return c.json({ revoked: true })
  })

  for (const [path, kind] of [
    ["/auth/send-verification-email", "verify-email"],
    ["/auth/send-password-reset", "reset-password"],
  ] as const) {
    routes.post(path, async (c) => {
      const { email, lang } = await c.req.json()
      // An unknown address gets the same answer, so that nobody can look accounts up.
      sendMail(world, kind, email, lang ?? "en", new URL(c.req.url).origin)
      return c.json({ sent: true })
    })
  }
  return routes
}
