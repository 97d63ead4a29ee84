import type { MiddlewareHandler } from "hono"
import type { World } from "./memory"
import { rememberedForUser, type User, usersOf } from "./people"
import { readToken } from "./tokens"

export type SessionEnv = { Variables: { user: User } }

export const sessionLimitsOf = rememberedForUser(() => ({
  termsDemanded: false,
  /** Access tokens issued before this moment count as expired. */
  tokensValidFrom: 0,
  /** Every token issued before this moment is revoked. */
  revokedUntil: 0,
}))

export function userOfToken(world: World, token: string): User | null {
  const claims = readToken(token.trim(), "access")
  const user = claims && usersOf(world).find((candidate) => candidate.id === claims.sub)
  if (!claims || !user) return null
  const { tokensValidFrom, revokedUntil } = sessionLimitsOf(world, user)
  return claims.issued >= Math.max(tokensValidFrom, revokedUntil) ? user : null
}

const FREE_OF_TERMS = /^\/api\/v1\/(consent|auth|account)(\/|$)/

export function requireSession(world: World): MiddlewareHandler<SessionEnv> {
  return async (c, next) => {
    const token = c.req.header("authorization")?.replace(/^bearer\s+/i, "")
    const user = token ? userOfToken(world, token) : null
    if (!user) return c.json({ detail: "Could not validate credentials" }, 401)
    if (sessionLimitsOf(world, user).termsDemanded && !FREE_OF_TERMS.test(c.req.path)) {
      return c.json({ detail: { error_code: "terms_reaccept_required" } }, 403)
    }
    c.set("user", user)
    await next()
  }
}
