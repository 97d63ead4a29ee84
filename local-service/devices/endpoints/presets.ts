import { randomUUID } from "node:crypto"
import { isDeepStrictEqual } from "node:util"
import { type Context, Hono } from "hono"
import type { World } from "../../memory"
import { Refused } from "../../refused"
import type { SessionEnv } from "../../session"
import type { Controller, Preset } from "../controller"
import { deviceOf } from "../controllers"
import { presetPayload, refusalOf, type Values } from "../setpointRules"
import { isOnline, writeSettings } from "../simulation/simulator"

function applied({ payload, ignored_fields }: Preset): Values {
  return Object.fromEntries(
    Object.entries(payload).filter(([key]) => !ignored_fields.includes(key)),
  )
}

function activeState(controller: Controller) {
  const preset = controller.presets.find(({ id }) => id === controller.activePresetId)
  if (!preset) return "none"
  const running = controller.commands.some(
    ({ action, status }) => action === "setpoint" && status === "pending",
  )
  if (running || !isOnline(controller)) return "unconfirmed"
  const same = Object.entries(applied(preset)).every(
    ([key, value]) => controller.reported[key] === value,
  )
  return same ? "matched" : "modified"
}

export function presets(world: World) {
  const routes = new Hono<SessionEnv>()
  const presetOf = (c: Context<SessionEnv>) => {
    const controller = deviceOf(world, c)
    const preset = controller.presets.find(({ id }) => id === c.req.param("presetId"))
    if (!preset) throw new Refused(404, "preset_not_found")
    return { controller, preset }
  }
  const freeName = async (c: Context<SessionEnv>, { presets }: Controller, own?: Preset) => {
    const name = String((await c.req.json()).name ?? "").trim()
    if (!name) throw new Refused(422, "Name is empty")
    if (presets.some((preset) => preset !== own && preset.name === name)) {
      throw new Refused(409, "preset_name_taken")
    }
    return name
  }
  const received = ({ reported }: Controller) => {
    if (Object.keys(reported).length === 0) throw new Refused(409, "preset_report_unavailable")
    return presetPayload(reported)
  }

  routes.get("/devices/:id/presets", (c) => {
    const controller = deviceOf(world, c)
    return c.json({
      presets: controller.presets.map((preset) => ({
        ...preset,
        is_active: preset.id === controller.activePresetId,
      })),
      active_preset_id: controller.activePresetId,
      active_state: activeState(controller),
    })
  })
  routes.post("/devices/:id/presets", async (c) => {
    const controller = deviceOf(world, c)
    const preset: Preset = {
      id: randomUUID(),
      name: await freeName(c, controller),
      payload: received(controller),
      is_default: false,
      ignored_fields: [],
    }
    controller.presets.push(preset)
    controller.activePresetId = preset.id
    return c.json(preset, 201)
  })
  routes.patch("/devices/:id/presets/:presetId", async (c) => {
    const { controller, preset } = presetOf(c)
    preset.name = await freeName(c, controller, preset)
    return c.json(preset)
  })
  routes.delete("/devices/:id/presets/:presetId", (c) => {
    const { controller, preset } = presetOf(c)
    if (preset.is_default) throw new Refused(409, "preset_is_default")
    controller.presets.splice(controller.presets.indexOf(preset), 1)
    if (controller.activePresetId === preset.id) controller.activePresetId = null
    return c.body(null, 204)
  })
  routes.post("/devices/:id/presets/:presetId/save-current", (c) => {
    const { controller, preset } = presetOf(c)
    preset.payload = received(controller)
    preset.ignored_fields = []
    return c.json(preset)
  })
  routes.post("/devices/:id/presets/:presetId/apply", async (c) => {
    const { controller, preset } = presetOf(c)
    const { expected_payload } = await c.req.json()
    if (!isDeepStrictEqual(expected_payload, preset.payload)) {
      throw new Refused(409, "preset_changed")
    }
    const changes = applied(preset)
    const refusal = refusalOf(changes, controller.targets)
    if (refusal) throw new Refused(422, `apply_validation_failed:${refusal.key}`)
    controller.activePresetId = preset.id
    return c.json({ command_ids: [writeSettings(world, controller, changes).command_id] })
  })
  return routes
}
