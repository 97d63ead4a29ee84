import { Hono } from "hono"
import type { SessionEnv } from "../session"
import type { Controller } from "../simulation/controller"
import { publish } from "../simulation/publish"
import { later } from "../simulation/simulator"
import type { World } from "../world"
import { deviceOf } from "./devices"

export interface FirmwareComponent {
  version: string | null
  avail_version: string | null
  update_available: boolean
  updated_at: string | null
}

const ADDRESS: Record<string, { action: string; target: string }> = {
  c3: { action: "ota", target: "esp32c3" },
  f427: { action: "stm32_ota", target: "stm32f427" },
  f030: { action: "stm32_ota", target: "stm32f030" },
}

type Step = [phase: string, pct?: number]
const BEFORE: Step[] = [
  ["started"],
  ["downloading", 20],
  ["downloading", 45],
  ["downloading", 70],
  ["verifying", 80],
]
const STEPS: Record<Controller["firmwareOutcome"], Step[]> = {
  whole: [...BEFORE, ["activating", 90], ["booted", 100], ["confirmed", 100]],
  failed: [...BEFORE, ["failed"]],
  rolled_back: [...BEFORE, ["activating", 90], ["rolled_back"]],
}

function announce(world: World, controller: Controller, part: string, [phase, pct]: Step) {
  const version = controller.firmware[part]?.avail_version ?? controller.firmware[part]?.version
  publish(world, controller, { type: "fw_ota", ...ADDRESS[part], phase, version, pct })
}

const waiting = (controller: Controller) =>
  Object.entries(controller.firmware).filter(([, component]) => component.update_available)

export function announceUpdates(world: World, controller: Controller) {
  for (const [part] of waiting(controller)) announce(world, controller, part, ["update_avail"])
}

export function startUpdates(world: World, controller: Controller) {
  for (const [part, component] of waiting(controller)) {
    STEPS[controller.firmwareOutcome].forEach((step, index) => {
      later(world, controller, (index + 1) * controller.firmwareStepMs, () => {
        announce(world, controller, part, step)
        if (step[0] !== "confirmed") return
        component.version = component.avail_version
        component.avail_version = null
        component.update_available = false
        component.updated_at = new Date().toISOString()
      })
    })
  }
}

export function firmware(world: World) {
  const routes = new Hono<SessionEnv>()
  routes.get("/devices/:id/firmware-components", (c) =>
    c.json({ components: deviceOf(world, c).firmware }),
  )
  return routes
}
