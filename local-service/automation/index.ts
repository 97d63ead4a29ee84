import { simulatorOf } from "../devices/simulation/simulator"
import type { Subsystem } from "../subsystem"
import { endpoints } from "./endpoints"
import { runFlows } from "./run"

export const automation: Subsystem = {
  api: endpoints,
  start(world) {
    simulatorOf(world).on("tick", (now) => runFlows(world, now))
  },
}
