import { Hono } from "hono"
import type { SessionEnv } from "../session"
import type { Subsystem } from "../subsystem"
import { chat, chatBehaviourOf } from "./chat"
import { conversations } from "./conversations"
import { scheduledActions } from "./scheduledActions"
import { assistantSettings } from "./settings"
import { voice, voiceBehaviourOf } from "./voice"

export const assistant: Subsystem = {
  ai(world) {
    const routes = new Hono<SessionEnv>()
    for (const family of [chat, conversations, scheduledActions, assistantSettings, voice]) {
      routes.route("/", family(world))
    }
    return routes
  },
  api: () =>
    new Hono<SessionEnv>().post("/moderation/reports", async (c) => {
      const { reported_text } = await c.req.json()
      return typeof reported_text === "string"
        ? c.json({ status: "received" }, 201)
        : c.json({ detail: "reported_text is missing" }, 422)
    }),
  control: (world) =>
    new Hono()
      .patch("/assistant", async (c) => {
        Object.assign(chatBehaviourOf(world), await c.req.json())
        return c.json({})
      })
      .patch("/voice", async (c) => {
        Object.assign(voiceBehaviourOf(world), await c.req.json())
        return c.json({})
      }),
}
