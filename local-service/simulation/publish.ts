import type { DeviceMessage } from "../realtime"
import type { World } from "../world"
import type { Controller } from "./controller"

export function publish(world: World, controller: Controller, message: DeviceMessage) {
  world.hub.publish(controller.tenant_id, [controller.id, controller.device_id], message)
}
