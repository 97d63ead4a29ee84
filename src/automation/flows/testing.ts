/*
 * Builds the nodes and wires that tests put graphs together from. Everything goes through
 * testNode, which fills in what a test leaves out; the shorter helpers only fix the look, ports
 * and settings of common nodes.
 */
import type { LogicNode, NodeSettings, PortType, VisualType } from "./model/types"

interface NodeOptions {
  type?: VisualType
  capability?: string
  settings?: NodeSettings
  inputs?: Record<string, PortType>
  outputs?: Record<string, PortType>
}

/**
 * Ports keep the order of the record's keys, which matters because a wire without a handle means
 * the first port of its side.
 */
const ports = (types: Record<string, PortType> = {}) =>
  Object.entries(types).map(([id, type]) => ({ id, label: id, type }))

/** A node of a graph for a test, labelled by its id. */
export function testNode(id: string, options: NodeOptions = {}): LogicNode {
  return {
    id,
    type: options.type ?? "functions",
    position: { x: 0, y: 0 },
    data: {
      label: id,
      capability_id: options.capability ?? "test.node",
      kind: "condition",
      settings: options.settings ?? {},
      io: { inputs: ports(options.inputs), outputs: ports(options.outputs) },
      json_schema: {},
    },
  }
}

export const sensor = (id: string, entity_key = "temp_1_c") =>
  testNode(id, { type: "sensors", settings: { entity_key }, outputs: { out: "FLOAT" } })

export const relay = (id: string) => testNode(id, { type: "relays", inputs: { in: "BOOLEAN" } })

export const gate = (id: string) =>
  testNode(id, {
    type: "conditions",
    capability: "logic.gate",
    inputs: { in: "BOOLEAN" },
    outputs: { out: "BOOLEAN" },
  })

/**
 * The id comes from the two ends alone, so two wires between the same nodes share one id even when
 * their handles differ.
 */
export function wire(source: string, target: string, sourceHandle?: string, targetHandle?: string) {
  return { id: `${source}>${target}`, source, target, sourceHandle, targetHandle }
}
