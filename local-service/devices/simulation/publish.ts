import type { World } from "../../memory"
import { type DeviceMessage, hubOf } from "../../realtime"
import type { Controller } from "../controller"

export function publish(world: World, controller: Controller, message: DeviceMessage) {
  hubOf(world).publish(controller.tenant_id, [controller.id, controller.device_id], message)
}
