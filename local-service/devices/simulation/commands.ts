import type { World } from "../../memory"
import { Refused } from "../../refused"
import type { Command, CommandStatus, Controller } from "../controller"
import { announceUpdates, startUpdates } from "./firmware"
import { later, sendToController, setSilent } from "./simulator"

interface Order {
  action: string
  channel?: number
  value?: unknown
}

/** Direct commands: `{ action: "set_relay", channel: 2, value: true }`, "restart" … */
export function commandDevice(world: World, controller: Controller, order: Order): Command {
  const { action, channel = 0, value } = order
  const actions: Record<string, () => CommandStatus> = {
    set_relay() {
      if (controller.reported[`e${channel}_profile`] !== "manual") return "failed"
      controller.relays[channel - 1] = value === true
      return "success"
    },
    restart() {
      // The acknowledgement still leaves; then the controller is gone for a while.
      later(world, controller, 500, () => {
        setSilent(world, controller, true)
        later(world, controller, controller.restartMs, () => setSilent(world, controller, false))
      })
      return "success"
    },
    ota_poll_now() {
      announceUpdates(world, controller)
      return "success"
    },
    ota_start_all() {
      startUpdates(world, controller)
      return "success"
    },
  }
  const run = Object.hasOwn(actions, action) ? actions[action] : undefined
  if (!run) throw new Refused(422, `Unknown action ${action}`)
  if (action === "set_relay" && !([1, 2, 3, 4].includes(channel) && typeof value === "boolean")) {
    throw new Refused(422, "set_relay needs channel 1 to 4 and value true or false")
  }
  return sendToController(world, controller, action, run)
}
