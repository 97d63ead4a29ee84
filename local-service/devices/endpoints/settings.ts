import { type Context, Hono } from "hono"
import type { World } from "../../memory"
import { Refused } from "../../refused"
import type { SessionEnv } from "../../session"
import { deviceOf } from "../controllers"
import { refusalOf } from "../setpointRules"
import { commandDevice } from "../simulation/commands"
import { sendToController, writeSettings } from "../simulation/simulator"

/** A controller takes no longer message than this, so a whole timer schedule needs two. */
const KEYS_IN_ONE_COMMAND = 48

/** Setpoints, clock and direct commands of one controller. */
export function settings(world: World) {
  const routes = new Hono<SessionEnv>()

  routes.get("/devices/:id/setpoint", (c) => {
    const { id, targets, reported } = deviceOf(world, c)
    return c.json({ device_id: id, targets, reported_targets: reported })
  })
  routes.put("/devices/:id/setpoint", async (c) => {
    const controller = deviceOf(world, c)
    const changes = await c.req.json()
    const refusal = refusalOf(changes, controller.targets)
    if (refusal) throw new Refused(422, refusal.reason)
    const entries = Object.entries(changes)
    const command_ids: string[] = []
    while (entries.length > 0) {
      const part = Object.fromEntries(entries.splice(0, KEYS_IN_ONE_COMMAND))
      command_ids.push(writeSettings(world, controller, part as never).command_id)
    }
    return c.json({ targets: controller.targets, command_ids })
  })

  routes.get("/devices/:id/clock", (c) => {
    const controller = deviceOf(world, c)
    const { auto, tz, aheadMs, dayCounter, requested } = controller.clock
    const wall = new Date(controller.lastReportAt + aheadMs + tz * 60_000).toISOString()
    return c.json({
      policy: { auto, tz },
      reported: {
        date: wall.slice(0, 10),
        time: wall.slice(11, 19),
        reported_at: new Date(controller.lastReportAt).toISOString(),
        device_id: controller.id,
        day_counter: dayCounter,
      },
      last_requested_at: requested,
    })
  })
  const request = (c: Context<SessionEnv>, change: () => void) => {
    const controller = deviceOf(world, c)
    controller.clock.requested = new Date().toISOString()
    const { command_id } = sendToController(world, controller, "setpoint", () => {
      change()
      return "success"
    })
    return c.json({ command_id })
  }
  routes.post("/devices/:id/sync-time", async (c) => {
    const { ts, tz } = await c.req.json()
    if (!Number.isInteger(tz) || tz < -720 || tz > 840) throw new Refused(422, "tz is out of range")
    if (ts !== undefined && !Number.isInteger(ts)) throw new Refused(422, "ts must be in seconds")
    const { clock } = deviceOf(world, c)
    const aheadMs = ts === undefined ? 0 : ts * 1000 - Date.now()
    return request(c, () => Object.assign(clock, { auto: ts === undefined, tz, aheadMs }))
  })
  routes.post("/devices/:id/day-counter", async (c) => {
    const { value } = await c.req.json()
    if (!Number.isInteger(value) || value < 0 || value > 255) {
      throw new Refused(422, "value must be 0 to 255")
    }
    const { clock } = deviceOf(world, c)
    return request(c, () => {
      clock.dayCounter = value
    })
  })

  routes.post("/devices/:id/commands", async (c) => {
    const controller = deviceOf(world, c)
    const { command_id, status } = commandDevice(world, controller, await c.req.json())
    return c.json({ command_id, status }, 202)
  })
  routes.get("/devices/:id/commands/:commandId/status", (c) => {
    const found = deviceOf(world, c).commands.find(
      ({ command_id }) => command_id === c.req.param("commandId"),
    )
    if (!found) throw new Refused(404, "Command not found")
    const { command_id, action, status } = found
    return c.json({ command_id, action, status })
  })
  return routes
}
