import { randomUUID } from "node:crypto"
import { Hono } from "hono"
import type { World } from "../memory"
import { usersNamed } from "../people"
import { Refused } from "../refused"
import type { Controller } from "./controller"
import { addController, controllersOf } from "./controllers"
import { DEVICES } from "./seed"
import type { Values } from "./setpointRules"
import { paceOf, reportNow, setSilent } from "./simulation/simulator"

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

export function control(world: World) {
  const routes = new Hono()

  /** By id, messaging id or name. */
  const deviceNamed = (name: string) => {
    const found = controllersOf(world).find((one) =>
      [one.id, one.device_id, one.name].includes(name),
    )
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
  routes.post("/devices", async (c) => {
    const { count, reportEveryMs, user } = await c.req.json()
    const [owner] = usersNamed(world, user)
    if (reportEveryMs) paceOf(world).reportEveryMs = reportEveryMs
    for (let index = 0; index < (count ?? 0); index++) {
      const like = DEVICES[index % DEVICES.length]
      if (!like || !owner) continue
      addController(world, {
        ...like,
        id: randomUUID(),
        device_id: `CAL-COPY${String(index).padStart(8, "0")}`,
        tenant_id: owner.tenant_id,
        name: `${like.name} ${index + 1}`,
        silentForHours: undefined,
      })
    }
    return c.json({})
  })
  return routes
}
