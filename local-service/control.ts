import { randomUUID } from "node:crypto"
import { Hono } from "hono"
import { html } from "hono/html"
import type { Alarm } from "./endpoints/alarms"
import { notify } from "./endpoints/notifications"
import { matchesPath } from "./faults"
import type { User } from "./people"
import { Refused } from "./refused"
import { DEVICES } from "./seed"
import type { Values } from "./setpointRules"
import type { Controller } from "./simulation/controller"
import { controllerFromSeed } from "./simulation/fromSeed"
import { reportNow, setSilent } from "./simulation/simulator"
import { raiseAlarm } from "./simulation/thresholds"
import { readToken } from "./tokens"
import { fileOf, resetWorld, type World } from "./world"

type Behaviour = Pick<
  Controller,
  "confirmAfterMs" | "restartMs" | "firmwareStepMs" | "firmwareOutcome" | "fates" | "lastReportAt"
>

export interface DeviceSwitches extends Partial<Behaviour> {
  silent?: boolean
  /** Fixed values by the names the controller reports: temperature, co2_ppm, wifi_rssi … */
  readings?: Record<string, unknown>
  /** Settings changed at the controller itself. */
  reported?: Values
}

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
  routes.put("/marketing", async (c) => {
    world.marketing = await c.req.json()
    return c.json({})
  })
  routes.get("/push/:user", (c) =>
    c.json(chosen(c.req.param("user")).flatMap((one) => fileOf(world, one).pushTokens)),
  )
  routes.post("/sockets/drop", async (c) => {
    const { user } = await c.req.json()
    for (const one of chosen(user)) world.hub.drop(one.id)
    return c.json({})
  })

  /** By id, messaging id or name. */
  const deviceNamed = (name: string) => {
    const found = world.controllers.find((one) => [one.id, one.device_id, one.name].includes(name))
    if (!found) throw new Refused(404, `No device ${name}`)
    return found
  }
  routes.get("/devices/:device", (c) => {
    const { id, device_id, name, silent, targets, reported, relays, alarms } = deviceNamed(
      c.req.param("device"),
    )
    return c.json({ id, device_id, name, silent, targets, reported, relays, alarms })
  })
  routes.patch("/devices/:device", async (c) => {
    const { silent, readings, reported, ...behaviour } = (await c.req.json()) as DeviceSwitches
    const device = deviceNamed(c.req.param("device"))
    Object.assign(device, behaviour)
    if (reported) Object.assign(device.reported, reported)
    if (readings) {
      device.held = readings
      device.heldSince = Date.now()
    }
    if (silent !== undefined) setSilent(world, device, silent)
    else reportNow(world, device)
    return c.json({})
  })
  routes.post("/devices/:device/alarms", async (c) => {
    const device = deviceNamed(c.req.param("device"))
    const alarm = (await c.req.json()) as Partial<Alarm> & Pick<Alarm, "type" | "message">
    raiseAlarm(world, device, { ...alarm, severity: alarm.severity ?? "high" })
    return c.json({})
  })
  routes.post("/devices", async (c) => {
    const { count, reportEveryMs, user } = await c.req.json()
    const [owner] = chosen(user)
    if (reportEveryMs) world.reportEveryMs = reportEveryMs
    for (let index = 0; index < (count ?? 0); index++) {
      const like = DEVICES[index % DEVICES.length]
      if (!like || !owner) continue
      const copy = {
        ...like,
        id: randomUUID(),
        device_id: `CAL-COPY${String(index).padStart(8, "0")}`,
        tenant_id: owner.tenant_id,
        name: `${like.name} ${index + 1}`,
        silentForHours: undefined,
      }
      world.controllers.push(controllerFromSeed(copy, world.controllers.length))
    }
    return c.json({})
  })

  // The links in the mails lead here.
  const accountOfCode = (code: string | undefined, purpose: string) => {
    const claims = readToken(code ?? "", "mail")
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
