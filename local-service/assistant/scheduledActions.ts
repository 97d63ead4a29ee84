import { randomUUID } from "node:crypto"
import { EventEmitter } from "node:events"
import { type Context, Hono } from "hono"
import { controllersOf } from "../devices/controllers"
import { sendToController, writeSettings } from "../devices/simulation/simulator"
import { FLOWER_TENT, GREEN_ROOM, VEG_ROOM } from "../ids"
import { lasting, remembered, type World } from "../memory"
import { Refused } from "../refused"
import type { SessionEnv } from "../session"
import { eventStream } from "./eventStream"

export interface ScheduledAction {
  scheduled_action_id: string
  tenant_id: string
  conversation_id: string
  proposed_by: string
  device_id: string | null
  action_type: string
  payload: Record<string, unknown>
  preview_text: string
  status: "pending" | "confirmed" | "executing" | "executed" | "cancelled" | "failed"
  created_at: string
  expires_at?: string
  confirmed_at?: string
  executed_at?: string
  error_message?: string
}

const PROPOSALS = [
  {
    device_id: FLOWER_TENT,
    action_type: "toggle_relay",
    payload: { channel: 2, value: false },
    preview_text: "Switch the work light of Flower tent off at 22:00.",
    status: "pending",
  },
  {
    device_id: VEG_ROOM,
    action_type: "set_setpoint",
    payload: { metric: "co2", value: 850 },
    preview_text: "Raise the CO₂ target of Veg room to 850 ppm.",
    status: "executed",
  },
] as const

export const scheduledActionsOf = remembered((): ScheduledAction[] =>
  PROPOSALS.map((proposal) => ({
    ...proposal,
    scheduled_action_id: randomUUID(),
    tenant_id: GREEN_ROOM,
    conversation_id: randomUUID(),
    proposed_by: "assistant",
    created_at: new Date().toISOString(),
    expires_at: new Date(Date.now() + 3_600_000).toISOString(),
  })),
)

const EXECUTED_AFTER_MS = 600

const changesOf = lasting(() => new EventEmitter<{ change: [ScheduledAction] }>())

function change(world: World, action: ScheduledAction, status: ScheduledAction["status"]) {
  action.status = status
  changesOf(world).emit("change", action)
}

/** A relay that follows a rule is taken over by hand, as the proposal says. */
function execute(world: World, action: ScheduledAction) {
  const { channel, value, state, metric } = action.payload
  const controller = controllersOf(world).find(({ id }) => id === action.device_id)
  const finish = (succeeded: boolean) => {
    if (succeeded) action.executed_at = new Date().toISOString()
    else action.error_message = "The controller didn't accept it"
    change(world, action, succeeded ? "executed" : "failed")
    return succeeded ? "success" : "failed"
  }
  change(world, action, "executing")
  if (!controller) return finish(false)
  if (action.action_type !== "toggle_relay") {
    writeSettings(world, controller, { [`${metric}_setpoint`]: value as never })
    return finish(true)
  }
  const profile = `e${channel}_profile`
  if (controller.reported[profile] !== "manual") {
    writeSettings(world, controller, { [profile]: "manual" })
  }
  sendToController(world, controller, "set_relay", () => {
    controller.relays[Number(channel) - 1] = value === true || state === "on"
    return finish(true)
  })
}

/** What the assistant proposed. */
export function scheduledActions(world: World) {
  const routes = new Hono<SessionEnv>()

  const actionOf = (c: Context<SessionEnv>) => {
    const found = scheduledActionsOf(world).find(
      (action) =>
        action.scheduled_action_id === c.req.param("id") &&
        action.tenant_id === c.get("user").tenant_id,
    )
    if (!found) throw new Refused(404, "Scheduled action not found")
    const expired = Date.parse(found.expires_at ?? "") <= Date.now()
    if (found.status !== "pending" || expired) throw new Refused(409, "No longer pending")
    return found
  }

  routes.get("/scheduled-actions", (c) => {
    const status = c.req.query("status")
    const items = scheduledActionsOf(world)
      .filter((action) => action.tenant_id === c.get("user").tenant_id)
      .filter((action) => !status || action.status === status)
      .slice(0, Number(c.req.query("limit") ?? 50))
    return c.json({ items })
  })
  routes.get("/scheduled-actions/events", (c) =>
    eventStream(c, async (say, gone) => {
      const tenant = c.get("user").tenant_id
      const forward = (action: ScheduledAction) => {
        if (action.tenant_id !== tenant || action.status === "pending") return Promise.resolve()
        return say({ event: `schedule.${action.status}`, ...action })
      }
      // One event after the other: their pieces must not mix.
      let sending = Promise.resolve()
      const queue = (action: ScheduledAction) => {
        const now = { ...action }
        sending = sending.then(() => forward(now))
      }
      // Whoever was away learns what has happened meanwhile.
      scheduledActionsOf(world).forEach(queue)
      changesOf(world).on("change", queue)
      await new Promise((resolve) => gone.addEventListener("abort", resolve))
      changesOf(world).off("change", queue)
    }),
  )
  routes.post("/scheduled-actions/:id/confirm", async (c) => {
    const action = actionOf(c)
    if ((await c.req.json()).confirmation !== true) throw new Refused(422, "Not confirmed")
    action.confirmed_at = new Date().toISOString()
    change(world, action, "confirmed")
    const answer = { ...action }
    setTimeout(() => execute(world, action), EXECUTED_AFTER_MS).unref()
    return c.json(answer)
  })
  routes.post("/scheduled-actions/:id/cancel", (c) => {
    const action = actionOf(c)
    change(world, action, "cancelled")
    return c.json(action)
  })
  return routes
}
