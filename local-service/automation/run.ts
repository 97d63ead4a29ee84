import type { Controller } from "../devices/controller"
import { controllersOf } from "../devices/controllers"
import type { Values } from "../devices/setpointRules"
import { reportAt } from "../devices/simulation/report"
import { reportNow, writeSettings } from "../devices/simulation/simulator"
import { remembered, type World } from "../memory"
import { notify } from "../notifications/inbox"
import { usersOf } from "../people"
import { capabilityOf } from "./capabilities"
import { type Flow, type FlowNode, flowsOf, portName } from "./flows"
import { FUNCTIONS, type Moment, type Signal } from "./signals"

const memoriesOf = remembered(() => new Map<string, Moment["memory"]>())
/** Outputs that flows hold, by controller. */
const drivenOf = remembered(() => new Map<Controller, Record<string, unknown>>())

const READING_NAMES: Record<string, string> = {
  temp_1_c: "actual_temperature",
  humidity_rh: "actual_humidity",
}

function isActive({ enabled, active_from, active_to }: Flow, now: number): boolean {
  return enabled && (active_from ?? 0) <= now && now < (active_to ?? Number.POSITIVE_INFINITY)
}

/** Lets every flow that is due act on the simulated controllers. */
export function runFlows(world: World, now: number) {
  const flows = flowsOf(world).filter((flow) => isActive(flow, now))
  const outputs = new Map<Controller, Record<string, unknown>>()
  for (const flow of flows) runFlow(world, flow, now, outputs)

  const driven = drivenOf(world)
  for (const controller of new Set([...driven.keys(), ...outputs.keys()])) {
    const before = driven.get(controller) ?? {}
    const next = outputs.get(controller) ?? {}
    const isHeld = Object.entries(next).every(([key, value]) => controller.held[key] === value)
    const isReleased = Object.keys(before).every((key) => key in next)
    if (isHeld && isReleased) continue
    const free = Object.entries(controller.held).filter(([key]) => !(key in before))
    controller.held = { ...Object.fromEntries(free), ...next }
    driven.set(controller, next)
    reportNow(world, controller)
  }
}

function runFlow(
  world: World,
  flow: Flow,
  now: number,
  outputs: Map<Controller, Record<string, unknown>>,
) {
  const known = new Map<string, Record<string, Signal>>()
  const controllerOf = ({ settings }: FlowNode) =>
    controllersOf(world).find(
      ({ id, tenant_id }) => id === settings.device_id && tenant_id === flow.tenant_id,
    )

  const inputsOf = (node: FlowNode, port: string): Signal[] =>
    flow.connections
      .filter((wire) => wire.dst_node === node.id && portName(wire.dst_port) === port)
      .map((wire) => {
        const source = flow.nodes.find(({ id }) => id === wire.src_node)
        return source && outputsOf(source)[wire.src_port]
      })

  function outputsOf(node: FlowNode): Record<string, Signal> {
    const found = known.get(node.id)
    if (found) return found
    // Also ends a circle of wires.
    known.set(node.id, {})
    const signals = node.capability_id.endsWith(".read")
      ? { out: readingOf(node) }
      : (FUNCTIONS[node.capability_id]?.(momentOf(node)) ?? {})
    known.set(node.id, signals)
    return signals
  }

  function readingOf(node: FlowNode): Signal {
    const controller = controllerOf(node)
    const key = String(node.settings.entity_key)
    const value = controller && reportAt(controller, now).states[READING_NAMES[key] ?? key]
    return typeof value === "number" || typeof value === "boolean" ? value : undefined
  }

  function momentOf(node: FlowNode): Moment {
    const memories = memoriesOf(world)
    const place = `${flow.id} ${node.id}`
    const memory = memories.get(place) ?? {}
    memories.set(place, memory)
    const properties = capabilityOf(node.capability_id)?.json_schema.properties ?? {}
    const settings = Object.fromEntries(
      Object.entries(properties).map(([key, property]) => [key, property.default]),
    )
    for (const [key, value] of Object.entries(node.settings)) {
      if (value !== null && value !== "") settings[key] = value
    }
    return { node, settings, now, memory, inputs: (port) => inputsOf(node, port) }
  }

  function act(node: FlowNode) {
    const signal = inputsOf(node, "in")[0]
    if (node.capability_id.startsWith("notification.")) return announce(momentOf(node), signal)
    const controller = controllerOf(node)
    if (!controller || signal === undefined) return
    const key = String(node.settings.entity_key)
    if (node.capability_id === "device.setpoint.set") {
      const target = controller.targets[key]
      // A switch says when the entered number is set, and turns what is a switch itself.
      const isCue = signal === true && typeof target !== "boolean"
      const wanted = isCue ? (node.settings as Values).value : signal
      if (wanted !== undefined && typeof wanted === typeof target && wanted !== target) {
        writeSettings(world, controller, { [key]: wanted })
      }
      return
    }
    const held = outputs.get(controller) ?? {}
    held[key] = node.capability_id === "device.analog.set" ? Number(signal) : Boolean(signal)
    // The same switch under the other name that controllers report it by.
    const exit = /^out_(\d+)_state$/.exec(key)?.[1]
    if (exit) held[`relay_${exit}_state`] = held[key]
    outputs.set(controller, held)
  }

  function announce({ settings, memory }: Moment, signal: Signal) {
    const input = Boolean(signal)
    if (input && !memory.input) {
      const users = usersOf(world).filter(({ tenant_id }) => tenant_id === flow.tenant_id)
      notify(world, users, {
        level: settings.level as "info",
        event_type: "automation",
        title: String(settings.title || flow.name),
        body: String(settings.body || settings.message || ""),
      })
    }
    memory.input = input
  }

  for (const node of flow.nodes) {
    if (capabilityOf(node.capability_id)?.kind === "action") act(node)
  }
}
