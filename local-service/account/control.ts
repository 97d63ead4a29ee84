/*
 * Serves what a mail client or an operator would do by hand: it lists the sent mails, sets
 * marketing changes and answers the links in the mails. Those links carry a signed-for purpose and
 * lead to an account, which is then changed in place.
 */
import { Hono } from "hono"
import { html } from "hono/html"
import type { World } from "../memory"
import { readToken } from "../tokens"
import { accountsOf } from "./accounts"
import { mailsOf } from "./mail"
import { marketingOf } from "./profile"

export function control(world: World) {
  const routes = new Hono()
  routes.get("/mails", (c) => c.json(mailsOf(world)))
  routes.put("/marketing", async (c) => {
    marketingOf(world).changes = await c.req.json()
    return c.json({})
  })

  // The links in the mails lead here.
  const accountOfCode = (code: string | undefined, purpose: string) => {
    const claims = readToken(code ?? "", "mail")
    // The purpose must match, so a code for confirming an address can't set a password.
    return claims?.purpose === purpose
      ? accountsOf(world).find((account) => account.uid === claims.sub)
      : undefined
  }
  routes.get("/verify-email", (c) => {
    const account = accountOfCode(c.req.query("code"), "verify-email")
    if (!account) return c.html(html`<p>This link is no longer valid.</p>`, 400)
    account.emailVerified = true
    return c.html(html`<p>${account.email} is confirmed. You can go back to Caldrimo.</p>`)
  })
  // The form has no action and posts back to its own URL, code included; the code is checked
  // there, not here.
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
