import type { MiddlewareHandler } from "hono"
import { remembered, type World } from "./memory"
import { usersOf } from "./people"

/** Something going wrong on purpose, for the requests it matches. */
export interface Fault {
  /** Part of the path, or a regular expression written between slashes. */
  path: string
  method?: string
  /** Only requests carrying a token of this user (e-mail address). */
  user?: string
  /** How many requests it hits; without a number, all until it is cleared. */
  times?: number
  delayMs?: number
  status?: number
  detail?: unknown
  /** The request is never answered. */
  silent?: boolean
  /** The service does what was asked all the same: only its answer is lost. */
  carriedOut?: boolean
}

export interface SeenRequest {
  at: string
  method: string
  path: string
  query: Record<string, string>
  user: string | null
  body: unknown
  status: number | null
}

const REQUESTS_KEPT = 2000

export const faultsOf = remembered((): Fault[] => [])
export const requestsOf = remembered((): SeenRequest[] => [])

export function matchesPath(pattern: string, path: string): boolean {
  const expression = /^\/(.+)\/$/.exec(pattern)?.[1]
  return expression ? new RegExp(expression).test(path) : path.includes(pattern)
}

function senderOf(world: World, authorization: string | undefined): string | null {
  const claims = authorization?.split(".")[1]
  if (!claims) return null
  try {
    // Expired and revoked tokens still tell whose request it is.
    const { sub } = JSON.parse(Buffer.from(claims, "base64url").toString())
    return usersOf(world).find((user) => user.id === sub)?.email ?? null
  } catch {
    return null
  }
}

function takeFault(world: World, seen: SeenRequest): Fault | undefined {
  const faults = faultsOf(world)
  const fault = faults.find(
    (candidate) =>
      matchesPath(candidate.path, seen.path) &&
      (!candidate.method || candidate.method.toUpperCase() === seen.method) &&
      (!candidate.user || candidate.user === seen.user),
  )
  if (fault?.times !== undefined) {
    fault.times -= 1
    if (fault.times <= 0) faults.splice(faults.indexOf(fault), 1)
  }
  return fault
}

export function recordAndDisturb(world: World): MiddlewareHandler {
  return async (c, next) => {
    const text = await c.req.raw.clone().text()
    const seen: SeenRequest = {
      at: new Date().toISOString(),
      method: c.req.method,
      path: c.req.path,
      query: c.req.query(),
      user: senderOf(world, c.req.header("authorization")),
      body: parsed(text),
      status: null,
    }
    const requests = requestsOf(world)
    requests.push(seen)
    if (requests.length > REQUESTS_KEPT) requests.shift()

    const fault = takeFault(world, seen)
    if (fault?.carriedOut) {
      await next()
      // Otherwise this answer would hold, whatever comes instead of it.
      if (fault.status) c.res = undefined
    }
    if (fault?.silent) await new Promise(() => {})
    if (fault?.delayMs) await new Promise((resolve) => setTimeout(resolve, fault.delayMs))
    if (fault?.status) {
      seen.status = fault.status
      c.res = c.json({ detail: fault.detail ?? "Something broke on purpose" }, fault.status as 500)
      return
    }
    if (!fault?.carriedOut) await next()
    seen.status = c.res.status
  }
}

function parsed(text: string): unknown {
  if (!text) return null
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}
