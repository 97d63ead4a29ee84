/*
 * Tracks attempts to claim a controller by the unit id on its label. A PUT opens an attempt for 15
 * minutes, and the phone then polls it with GET. That polling is what completes the claim, once
 * the new controller has registered and its unit id matches. From then on the claim holds the
 * device's id, which the ownership route also goes by.
 */
import { Hono } from "hono"
import { controllersOf } from "../devices/controllers"
import { isOnline } from "../devices/simulation/simulator"
import { remembered, type World } from "../memory"
import { Refused } from "../refused"
import type { SessionEnv } from "../session"
import { newControllerOf, takeOwnership } from "./newController"

interface Claim {
  attemptId: string
  unitId: string
  accountId: string
  expiresAt: number
  cancelled: boolean
  deviceId: string | null
}

const claimsOf = remembered(() => new Map<string, Claim>())

/** What the phone's plugin asks the service when a controller is added by its label. */
export function claims(world: World) {
  const routes = new Hono<SessionEnv>()
  // An unknown attempt and one of another account get the same 404, so the answer doesn't tell
  // whether the attempt exists.
  const known = (attemptId: string, accountId: string) => {
    const claim = claimsOf(world).get(attemptId)
    if (claim?.accountId !== accountId) throw new Refused(404, "No such claim")
    return claim
  }
  const deviceOf = ({ deviceId }: Claim) =>
    controllersOf(world).find((device) => device.id === deviceId)

  // The order decides: a claim with a device stays OWNED even if it is cancelled or its time runs
  // out later.
  function statusOf(claim: Claim) {
    if (claim.deviceId) return "OWNED"
    if (claim.cancelled) return "CANCELLED"
    return Date.now() > claim.expiresAt ? "EXPIRED" : "CREATED"
  }

  // Attempts that never got a device don't count, so a unit under an unfinished claim is still
  // FREE. Ownership is compared by tenant: a colleague's controller is OWNED_BY_YOU.
  routes.get("/unit-claims/ownership/:unit", (c) => {
    const claim = [...claimsOf(world).values()].find(
      ({ unitId, deviceId }) => unitId === c.req.param("unit") && deviceId,
    )
    const owner = claim && deviceOf(claim)?.tenant_id
    if (!owner) return c.json({ status: "FREE" })
    return c.json({
      status: owner === c.get("user").tenant_id ? "OWNED_BY_YOU" : "OWNED_BY_OTHER",
    })
  })
  routes.put("/unit-claims/:attempt", async (c) => {
    const attemptId = c.req.param("attempt")
    const { unitId } = await c.req.json()
    const expiresAt = Date.now() + 15 * 60_000
    const claim = { attemptId, unitId, expiresAt, cancelled: false, deviceId: null }
    claimsOf(world).set(attemptId, { ...claim, accountId: c.get("user").id })
    return c.json({ expiresAt: new Date(expiresAt).toISOString() })
  })
  routes.get("/unit-claims/:attempt", (c) => {
    const claim = known(c.req.param("attempt"), c.get("user").id)
    const controller = newControllerOf(world)
    // Expired and cancelled claims can't take the controller, and an OWNED one doesn't take a
    // second.
    if (statusOf(claim) === "CREATED" && controller.registered) {
      if (controller.unitId === claim.unitId) {
        claim.deviceId = takeOwnership(world, controller, c.get("user")).id
      }
    }
    // Looked up after the step above, so the poll that completes the claim already returns the
    // device.
    const device = deviceOf(claim)
    return c.json({
      status: statusOf(claim),
      attemptId: claim.attemptId,
      expiresAt: new Date(claim.expiresAt).toISOString(),
      device: device && { deviceId: device.id, unitId: claim.unitId, name: device.name },
      online: { status: device && isOnline(device) ? "ONLINE" : "OFFLINE" },
    })
  })
  routes.delete("/unit-claims/:attempt", (c) => {
    const claim = known(c.req.param("attempt"), c.get("user").id)
    claim.cancelled = true
    return c.json({ status: statusOf(claim) })
  })
  return routes
}
