import { Hono } from "hono"
import type { SessionEnv } from "../session"
import type { Subsystem } from "../subsystem"
import { control } from "./control"
import { alarms } from "./endpoints/alarms"
import { devices as records } from "./endpoints/devices"
import { presets } from "./endpoints/presets"
import { settings } from "./endpoints/settings"
import { telemetry } from "./endpoints/telemetry"
import { simulatorOf, startSimulator } from "./simulation/simulator"
import { watchThresholds } from "./simulation/thresholds"

export const devices: Subsystem = {
  api(world) {
    const routes = new Hono<SessionEnv>()
    for (const family of [records, settings, alarms, presets, telemetry]) {
      routes.route("/", family(world))
    }
    return routes
  },
  control,
  start(world, closed) {
    simulatorOf(world).on("report", (controller, { states }) =>
      watchThresholds(world, controller, states),
    )
    startSimulator(world, closed)
  },
}
