import type { MiddlewareHandler } from "hono"
import type { User } from "./people"
import { readToken } from "./tokens"
import { fileOf, type World } from "./world"

export type SessionEnv = { Variables: { user: User } }

export function userOfToken(world: World, token: string): User | null {
  const claims = readToken(token.trim(), "access")
  const user = claims && world.users.find((candidate) => candidate.id === claims.sub)
  if (!claims || !user) return null
  const { tokensValidFrom, revokedUntil } = fileOf(world, user)
  return claims.issued >= Math.max(tokensValidFrom, revokedUntil) ? user : null
}

const FREE_OF_TERMS = /^\/api\/v1\/(consent|auth|account)(\/|$)/

export function requireSession(world: World): MiddlewareHandler<SessionEnv> {
  return async (c, next) => {
    const token = c.req.header("authorization")?.replace(/^bearer\s+/i, "")
    const user = token ? userOfToken(world, token) : null
    if (!user) return c.json({ detail: "Could not validate credentials" }, 401)
    if (fileOf(world, user).termsDemanded && !FREE_OF_TERMS.test(c.req.path)) {
      return c.json({ detail: { error_code: "terms_reaccept_required" } }, 403)
    }
    c.set("user", user)
    await next()
  }
}
