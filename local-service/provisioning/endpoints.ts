/*
 * Answers the service's side of pairing by code. The phone polls provision-status with the code it
 * got from the controller, and when the status is ready_for_claim it sends code and session id to
 * claim-device. That hands the controller over and puts a fresh one in its place. Afterwards the
 * controller is found by its MAC address.
 */
import { Hono } from "hono"
import { isOnline } from "../devices/simulation/simulator"
import type { World } from "../memory"
import { Refused } from "../refused"
import type { SessionEnv } from "../session"
import { isClaimedCode, newControllerOf, ownedControllerOf, takeOwnership } from "./newController"

const ROOT_CA = `-----BEGIN CERTIFICATE-----\n${"Q2FsZHJpbW8gbG9jYWwgc2VydmljZQ==\n".repeat(12)}-----END CERTIFICATE-----\n`

export function endpoints(world: World) {
  const routes = new Hono<SessionEnv>()

  routes.get("/devices/bootstrap-ca", (c) =>
    c.json({
      bootstrap_host: "bootstrap.caldrimo.test",
      bootstrap_port: 8883,
      bootstrap_root_ca_pem: ROOT_CA,
      bootstrap_root_ca_next_pem: null,
    }),
  )

  routes.get("/devices/provision-status", (c) => {
    const { pairing, codeLifetimeMs, registered, mac } = newControllerOf(world)
    const code = c.req.query("pairing_code")
    // Has to come first: after a handover newControllerOf returns the next controller, which knows
    // nothing of this code.
    if (isClaimedCode(world, code)) return c.json({ provisioned: true, status: "claimed" })
    if (!pairing || pairing.code !== code) {
      return c.json({ provisioned: false })
    }
    // With the default lifetime of 900,000 ms, a code expires 15 minutes after provision-start,
    // whether or not the controller has registered.
    if (Date.now() - pairing.since > codeLifetimeMs) {
      return c.json({ provisioned: false, error: "session_expired" })
    }
    // A code that waits is no unknown code.
    if (!registered) return c.json({ provisioned: false, error: "device_not_seen" })
    return c.json({
      provisioned: true,
      status: "ready_for_claim",
      session_id: pairing.sessionId,
      mac_address: mac,
    })
  })
  routes.get("/devices/provision-diagnostic", (c) =>
    c.json({
      diagnosis: newControllerOf(world).networkRefused
        ? "The controller couldn't join your Wi-Fi. Check the network's name and password."
        : "",
    }),
  )

  // Session and code must both belong to the current pairing. Sending the same claim again ends in
  // 409, as the next controller isn't registered yet.
  routes.post("/claim-device", async (c) => {
    const { session_id, pairing_code } = await c.req.json()
    const controller = newControllerOf(world)
    const { pairing, registered } = controller
    if (!registered || pairing?.sessionId !== session_id || pairing?.code !== pairing_code) {
      throw new Refused(409, "This pairing code doesn't belong to a waiting controller")
    }
    return c.json({ device_id: takeOwnership(world, controller, c.get("user")).id })
  })

  routes.get("/devices/status/mac/:mac", (c) => {
    const owned = ownedControllerOf(world, c.req.param("mac"))
    // An unknown address has no tenant and fails this comparison too, so it looks the same as a
    // controller of another tenant.
    if (owned?.tenant_id !== c.get("user").tenant_id) return c.json({ found: false, online: false })
    return c.json({
      found: true,
      online: isOnline(owned),
      serial: owned.device_id,
      mac_address: c.req.param("mac"),
    })
  })
  return routes
}
