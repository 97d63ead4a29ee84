import type { World } from "../../memory"
import type { Controller } from "../controller"
import { publish } from "./publish"
import { later } from "./simulator"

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
