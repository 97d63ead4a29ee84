import type { LogicCapability, LogicNodeData, VisualType } from "./types"

// "intake" names a fan that is driven, not a value that is taken in.
const OUTPUT_PORTS = new Set([
  "out",
  "output",
  "outtake",
  "intake",
  "co2_relay",
  "fan_out",
  "fan_in",
])

const VISUAL_TYPES = new Map<string, VisualType>([
  ["triggers", "sensors"],
  ["trigger", "sensors"],
  ["sensors", "sensors"],
  ["sensor", "sensors"],
  ["conditions", "conditions"],
  ["condition", "conditions"],
  ["relays", "relays"],
  ["relay", "relays"],
  ["do", "do"],
  ["pwm", "pwm"],
  ["analog", "pwm"],
  ["functions", "functions"],
  ["function", "functions"],
  ["di", "di"],
])

export function splitPorts({ port_types }: LogicCapability): LogicNodeData["io"] {
  const ports = Object.entries(port_types).map(([id, type]) => ({ id, label: id, type }))
  return {
    inputs: ports.filter(({ id }) => !OUTPUT_PORTS.has(id)),
    outputs: ports.filter(({ id }) => OUTPUT_PORTS.has(id)),
  }
}

export function visualTypeOf({ id, kind }: Pick<LogicCapability, "id" | "kind">): VisualType {
  const word = id.split(".").findLast((segment) => VISUAL_TYPES.has(segment))
  return VISUAL_TYPES.get(word ?? `${kind}s`) ?? "functions"
}

export type NodeCategory = "SENSOR" | "ACTUATOR" | "LOGIC" | "FUNCTION" | "UNKNOWN"

const CATEGORIES: Record<VisualType, NodeCategory> = {
  sensors: "SENSOR",
  di: "SENSOR",
  relays: "ACTUATOR",
  do: "ACTUATOR",
  pwm: "ACTUATOR",
  conditions: "LOGIC",
  functions: "FUNCTION",
}

export function nodeCategory({ type }: { type?: VisualType }): NodeCategory {
  return type ? CATEGORIES[type] : "UNKNOWN"
}

/** What a new node is made of; the editor adds its id and place. */
export interface NodeDraft {
  type: VisualType
  data: LogicNodeData
}

export function capabilityToNode(capability: LogicCapability, label?: string): NodeDraft {
  return {
    type: visualTypeOf(capability),
    data: {
      label: label ?? capability.id.replace(/[._]/g, " "),
      capability_id: capability.id,
      kind: capability.kind,
      settings: {},
      io: splitPorts(capability),
      json_schema: capability.json_schema,
    },
  }
}

/** Room for a label above or below every port. */
export const nodeWidth = ({ io }: LogicNodeData) =>
  Math.max(140, Math.max(io.inputs.length, io.outputs.length, 1) * 64)
