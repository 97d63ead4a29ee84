import { randomUUID } from "node:crypto"
import { EventEmitter } from "node:events"
import { lasting, remembered, type World } from "../../memory"
import type { Command, Controller } from "../controller"
import { controllersOf } from "../controllers"
import type { Values } from "../setpointRules"
import { planOf } from "./climate"
import { publish } from "./publish"
import { type Report, reportAt } from "./report"

const TICK_MS = 250
const COMMAND_LIMIT_MS = 30_000
/** The service's own word for a silent controller; the app has shorter limits. */
const OFFLINE_AFTER_MS = 60_000
const COMMANDS_KEPT = 200

/** What other subsystems can follow; listeners outlive a reset. */
export const simulatorOf = lasting(
  () => new EventEmitter<{ report: [Controller, Report]; tick: [now: number] }>(),
)

export const paceOf = remembered(() => ({ reportEveryMs: 2000 }))

export const isOnline = (controller: Controller) =>
  Date.now() - controller.lastReportAt < OFFLINE_AFTER_MS

/** Does nothing when the world was reset or the device deleted in the meantime. */
export function later(world: World, controller: Controller, ms: number, action: () => void) {
  setTimeout(() => {
    if (controllersOf(world).includes(controller)) action()
  }, ms).unref()
}

export function reportNow(world: World, controller: Controller) {
  if (controller.silent) return
  const now = Date.now()
  controller.lastReportAt = now
  const report = reportAt(controller, now)
  const { metrics, states } = report
  const timestamp = new Date(now).toISOString()
  publish(world, controller, { type: "telemetry", metrics, timestamp })
  if (Object.keys(states).length > 0) {
    publish(world, controller, { type: "output", states, reported_at: timestamp })
  }
  simulatorOf(world).emit("report", controller, report)
}

export function sendToController(
  world: World,
  controller: Controller,
  action: string,
  run: Command["run"],
  keys: string[] = [],
): Command {
  for (const older of controller.commands) {
    const overtaken = older.status === "pending" && older.keys.some((key) => keys.includes(key))
    if (overtaken) older.status = "superseded"
  }
  const command: Command = {
    command_id: randomUUID(),
    action,
    status: "pending",
    created_at: Date.now(),
    run,
    keys,
    fate: controller.fates.shift(),
  }
  controller.commands.push(command)
  if (controller.commands.length > COMMANDS_KEPT) controller.commands.shift()
  deliver(world, controller, command)
  return command
}

function deliver(world: World, controller: Controller, command: Command) {
  const { confirmAfterMs } = controller
  if (confirmAfterMs === null) return
  later(world, controller, confirmAfterMs, () => {
    if (controller.silent || command.status !== "pending") return
    command.status = command.fate ?? command.run()
    if (command.action !== "setpoint") {
      publish(world, controller, { type: "command_ack", status: command.status, message: "" })
    }
    reportNow(world, controller)
  })
}

export function writeSettings(world: World, controller: Controller, changes: Values): Command {
  Object.assign(controller.targets, changes)
  const run = () => {
    Object.assign(controller.reported, changes)
    controller.course.push({ since: Date.now(), plan: planOf(controller.reported) })
    return "success" as const
  }
  return sendToController(world, controller, "setpoint", run, Object.keys(changes))
}

export function setSilent(world: World, controller: Controller, silent: boolean) {
  controller.silent = silent
  if (silent) return
  for (const command of controller.commands) {
    if (command.status === "pending") deliver(world, controller, command)
  }
  reportNow(world, controller)
}

export function startSimulator(world: World, closed: AbortSignal) {
  const timer = setInterval(() => {
    const now = Date.now()
    for (const controller of controllersOf(world)) {
      for (const command of controller.commands) {
        const late = now - command.created_at > COMMAND_LIMIT_MS
        if (command.status === "pending" && late) command.status = "timeout"
      }
      if (now - controller.lastReportAt >= paceOf(world).reportEveryMs) reportNow(world, controller)
    }
    simulatorOf(world).emit("tick", now)
  }, TICK_MS)
  closed.addEventListener("abort", () => clearInterval(timer))
}
