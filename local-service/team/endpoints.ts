import { type Context, Hono } from "hono"
import { createMiddleware } from "hono/factory"
import type { World } from "../memory"
import type { SessionEnv } from "../session"
import { carryOut, type Operation } from "./operations"
import { answersOf, consentOf, teamOf, withdraw } from "./shared"

export function endpoints(world: World) {
  const teamFor = (c: Context<SessionEnv>) => teamOf(world, c.get("user").tenant_id)

  const requireConsent = createMiddleware<SessionEnv>(async (c, next) => {
    const asked =
      c.req.method === "POST" ? (await c.req.json()).generation : c.req.query("generation")
    const { active, generation } = consentOf(world, c.get("user"))
    const refuse = (code: string) => c.json({ detail: { code } }, 403)
    if (!teamFor(c).enabled) return refuse("team_disabled")
    if (!active) return refuse(generation === 0 ? "consent_inactive" : "consent_revoked")
    if (Number(asked) !== generation) return refuse("consent_revoked")
    await next()
  })

  const routes = new Hono<SessionEnv>()
  routes.get("/status", (c) =>
    c.json({ tenant_enabled: teamFor(c).enabled, consent: consentOf(world, c.get("user")) }),
  )

  routes.post("/consent", async (c) => {
    const { enabled, noticeVersion } = teamFor(c)
    if (!enabled) return c.json({ detail: { code: "team_disabled" } }, 403)
    if ((await c.req.json()).notice_version !== noticeVersion) {
      return c.json({ detail: { code: "notice_outdated" } }, 422)
    }
    const consent = consentOf(world, c.get("user"))
    // A new generation for the second phone would stop the first.
    if (!consent.active) consent.generation += 1
    consent.active = true
    return c.json(consent)
  })

  routes.post("/consent/revoke", async (c) => {
    const { generation } = await c.req.json()
    const consent = consentOf(world, c.get("user"))
    // One that arrives late must not end a newer consent.
    if (consent.active && generation === consent.generation) withdraw(world, c.get("user"))
    return c.json(consent)
  })

  routes.post("/ops", requireConsent, async (c) => {
    const request = await c.req.text()
    const operation = JSON.parse(request) as Operation
    const answers = answersOf(world, c.get("user"))
    const key = c.req.header("idempotency-key") ?? operation.op_id
    const known = answers.get(key)
    if (known && known.request !== request) {
      return c.json({ detail: { code: "idempotency_key_reuse" } }, 422)
    }
    const { status, body } = known ?? carryOut(world, c.get("user"), operation)
    // A full quota may have room later.
    if (!JSON.stringify(body).includes("quota_exceeded"))
      answers.set(key, { request, status, body })
    return c.json(body, status as 200)
  })

  routes.get("/changes", requireConsent, (c) => {
    const { items, lastSeq } = teamFor(c)
    const after = Number(c.req.query("after") ?? 0)
    const limit = Number(c.req.query("limit") ?? 100)
    if (after > lastSeq) return c.json({ detail: { code: "cursor_ahead" } }, 409)
    const changed = [...items.values()]
      .filter(({ seq }) => seq > after)
      .sort((a, b) => a.seq - b.seq)
    const page = changed.slice(0, limit)
    return c.json({
      items: page,
      next_cursor: page.at(-1)?.seq ?? after,
      has_more: changed.length > page.length,
    })
  })

  routes.get("/conflicts", requireConsent, (c) => {
    const { items, conflicts } = teamFor(c)
    const own = [...conflicts.values()].flatMap((conflict) => {
      const item = items.get(conflict.item_id)
      if (item?.owner_user_id !== c.get("user").id) return []
      return [{ ...conflict, server_payload: item.payload }]
    })
    return c.json({ conflicts: own })
  })

  return new Hono<SessionEnv>().route("/organizer-team", routes)
}
