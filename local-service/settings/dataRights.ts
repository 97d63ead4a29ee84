import { strToU8, zipSync } from "fflate"
import { Hono } from "hono"
import { consentsOf } from "../account/consent"
import { profileOf } from "../account/profile"
import type { World } from "../memory"
import { rememberedForUser } from "../people"
import { Refused } from "../refused"
import type { SessionEnv } from "../session"
import { readToken } from "../tokens"
import { movementsOf } from "./credits"

const GRACE_MS = 30 * 24 * 60 * 60_000
const PROOF_LASTS_S = 5 * 60

const deletionOf = rememberedForUser(() => ({
  status: "none" as "none" | "pending" | "purging",
  purge_at: null as string | null,
  request_id: null as string | null,
}))

/** Deleting the account, and taking its data along. */
export function dataRights(world: World) {
  const routes = new Hono<SessionEnv>()

  routes.get("/account/deletion", (c) => c.json(deletionOf(world, c.get("user"))))
  routes.post("/account/deletion", async (c) => {
    const { confirm, reauth_token } = await c.req.json()
    const proof = readToken(String(reauth_token), "firebase")
    const age = Date.now() / 1000 - Number(proof?.auth_time)
    const isProven = proof?.sub === c.get("user").uid && age < PROOF_LASTS_S
    if (confirm !== true || !isProven) return c.json({ detail: "reauthentication_required" }, 403)
    const deletion = deletionOf(world, c.get("user"))
    if (deletion.status !== "none") throw new Refused(409, "The deletion is scheduled already")
    const purge_at = new Date(Date.now() + GRACE_MS).toISOString()
    Object.assign(deletion, { status: "pending", purge_at, request_id: crypto.randomUUID() })
    return c.json(deletion, 202)
  })
  routes.delete("/account/deletion", (c) => {
    const deletion = deletionOf(world, c.get("user"))
    if (deletion.status === "purging") throw new Refused(409, "Too late to cancel")
    Object.assign(deletion, { status: "none", purge_at: null, request_id: null })
    return c.body(null, 204)
  })

  routes.post("/account/export", (c) => {
    const { uid: _, ...user } = c.get("user")
    const { preferences } = profileOf(world, c.get("user"))
    const consents = consentsOf(world, c.get("user"))
    const content = { user, preferences, consents, credits: movementsOf(world, c.get("user")) }
    const files = Object.entries(content).map(([name, data]) => [
      `core/${name}.json`,
      strToU8(JSON.stringify(data, null, 2)),
    ])
    const archive = zipSync(Object.fromEntries(files))
    return c.body(new Uint8Array(archive).buffer, 200, { "content-type": "application/zip" })
  })
  return routes
}
