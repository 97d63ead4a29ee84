import { randomUUID } from "node:crypto"
import { EventEmitter } from "node:events"
import { type Context, Hono } from "hono"
import { streamSSE } from "hono/streaming"
import { FLOWER_TENT, GREEN_ROOM, VEG_ROOM } from "../ids"
import { remembered, type World } from "../memory"
import { Refused } from "../refused"
import type { SessionEnv } from "../session"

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
    payload: { co2_setpoint: 850 },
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

const EXECUTED_AFTER_MS = 1500

/** What the assistant proposed. */
export function scheduledActions(world: World) {
  const routes = new Hono<SessionEnv>()
  const changes = new EventEmitter()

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
  const change = (action: ScheduledAction, status: ScheduledAction["status"]) => {
    action.status = status
    changes.emit("change", action)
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
    streamSSE(c, async (stream) => {
      const tenant = c.get("user").tenant_id
      const forward = (action: ScheduledAction) => {
        if (action.tenant_id !== tenant) return
        void stream.writeSSE({ event: `schedule.${action.status}`, data: JSON.stringify(action) })
      }
      changes.on("change", forward)
      // The answer's head leaves with its first bytes.
      await stream.write(": listening\n\n")
      await new Promise<void>((resolve) => stream.onAbort(resolve))
      changes.off("change", forward)
    }),
  )
  routes.post("/scheduled-actions/:id/confirm", async (c) => {
    const action = actionOf(c)
    if ((await c.req.json()).confirmation !== true) throw new Refused(422, "Not confirmed")
    action.confirmed_at = new Date().toISOString()
    change(action, "confirmed")
    setTimeout(() => {
      action.executed_at = new Date().toISOString()
      change(action, "executed")
    }, EXECUTED_AFTER_MS).unref()
    return c.json(action)
  })
  routes.post("/scheduled-actions/:id/cancel", (c) => {
    const action = actionOf(c)
    change(action, "cancelled")
    return c.json(action)
  })
  return routes
}
