import type { Context } from "hono"
import { remembered, type World } from "../memory"
import { Refused } from "../refused"
import type { SessionEnv } from "../session"
import type { Controller } from "./controller"
import { DEVICES, type DeviceSeed } from "./seed"
import { controllerFromSeed } from "./simulation/fromSeed"

export const controllersOf = remembered(() => DEVICES.map(controllerFromSeed))

/** From now on it reports, obeys and can fail like the others. `settings: {}` are the factory's. */
export function addController(world: World, seed: DeviceSeed): Controller {
  const controllers = controllersOf(world)
  const controller = controllerFromSeed(seed, controllers.length)
  controllers.push(controller)
  return controller
}

export const ofTenant = (world: World, c: Context<SessionEnv>) =>
  controllersOf(world).filter(({ tenant_id }) => tenant_id === c.get("user").tenant_id)

/** The device that the path names, by either of its ids. */
export function deviceOf(world: World, c: Context<SessionEnv>): Controller {
  const id = c.req.param("id")
  const found = ofTenant(world, c).find((one) => one.id === id || one.device_id === id)
  if (!found) throw new Refused(404, "Device not found")
  return found
}
