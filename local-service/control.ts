import { Hono } from "hono"
import { html } from "hono/html"
import { notify } from "./endpoints/notifications"
import { matchesPath } from "./faults"
import type { User } from "./people"
import { readToken } from "./tokens"
import { fileOf, resetWorld, type World } from "./world"

/** How tests and developers steer the service. tests/service.ts is its typed client. */
export function control(world: World) {
  const routes = new Hono()
  const chosen = (email?: string): User[] =>
    world.users.filter((user) => !email || user.email === email)

  routes.post("/reset", (c) => {
    resetWorld(world)
    return c.json({})
  })
  routes.get("/requests", (c) => {
    const pattern = c.req.query("path") ?? ""
    return c.json(world.requests.filter((request) => matchesPath(pattern, request.path)))
  })
  routes.delete("/requests", (c) => {
    world.requests.length = 0
    return c.json({})
  })
  routes.get("/mails", (c) => c.json(world.mails))
  routes.post("/faults", async (c) => {
    world.faults.push(await c.req.json())
    return c.json({})
  })
  routes.delete("/faults", (c) => {
    world.faults.length = 0
    return c.json({})
  })

  routes.post("/sessions/expire", async (c) => {
    const { user } = await c.req.json()
    for (const one of chosen(user)) fileOf(world, one).tokensValidFrom = Date.now() + 1
    return c.json({})
  })
  routes.post("/sessions/revoke", async (c) => {
    const { user } = await c.req.json()
    for (const one of chosen(user)) fileOf(world, one).revokedUntil = Date.now() + 1
    return c.json({})
  })
  routes.post("/terms", async (c) => {
    const { user } = await c.req.json()
    for (const one of chosen(user)) fileOf(world, one).termsDemanded = true
    return c.json({})
  })
  routes.post("/notifications", async (c) => {
    const { user, ...content } = await c.req.json()
    notify(world, chosen(user), {
      level: "info",
      event_type: "note",
      title: "Hello",
      body: "",
      ...content,
    })
    return c.json({})
  })
  routes.post("/sockets/drop", async (c) => {
    const { user } = await c.req.json()
    for (const one of chosen(user)) world.hub.drop(one.id)
    return c.json({})
  })

  // The links in the mails lead here.
  const accountOfCode = (code: string | undefined, purpose: string) => {
    const claims = readToken(code ?? "", "firebase")
    return claims?.purpose === purpose
      ? world.accounts.find((account) => account.uid === claims.sub)
      : undefined
  }
  routes.get("/verify-email", (c) => {
    const account = accountOfCode(c.req.query("code"), "verify-email")
    if (!account) return c.html(html`<p>This link is no longer valid.</p>`, 400)
    account.emailVerified = true
    return c.html(html`<p>${account.email} is confirmed. You can go back to Caldrimo.</p>`)
  })
  routes.get("/reset-password", (c) =>
    c.html(html`<form method="post">
      <label>New password <input name="password" type="password" minlength="8" required /></label>
      <button>Save</button>
    </form>`),
  )
  routes.post("/reset-password", async (c) => {
    const account = accountOfCode(c.req.query("code"), "reset-password")
    if (!account) return c.html(html`<p>This link is no longer valid.</p>`, 400)
    account.password = String((await c.req.parseBody()).password)
    return c.html(html`<p>Saved. You can sign in with the new password.</p>`)
  })
  return routes
}
