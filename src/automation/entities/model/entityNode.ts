import {
  capabilityToNode,
  type LogicCapability,
  type LogicCatalogDevice,
  type LogicCatalogEntity,
  type LogicPort,
  type NodeDraft,
  type SettingsSchema,
  type VisualType,
} from "@/automation/flows"

const input = (type: LogicPort["type"]) => ({
  inputs: [{ id: "in", label: "in", type }],
  outputs: [],
})
const output = (type: LogicPort["type"]) => ({
  inputs: [],
  outputs: [{ id: "out", label: "out", type }],
})

interface EntityTemplate {
  capability_id: string
  type: VisualType
  kind: string
  io: NodeDraft["data"]["io"]
}

const ENTITY_TEMPLATES = new Map<string, EntityTemplate>([
  [
    "input.sensor",
    {
      capability_id: "device.sensor.read",
      type: "sensors",
      kind: "trigger",
      io: output("FLOAT"),
    },
  ],
  [
    "input.di",
    { capability_id: "device.di.read", type: "di", kind: "trigger", io: output("BOOLEAN") },
  ],
  [
    "output.relay",
    { capability_id: "device.relay.set", type: "relays", kind: "action", io: input("BOOLEAN") },
  ],
  [
    "output.do",
    { capability_id: "device.do.set", type: "do", kind: "action", io: input("BOOLEAN") },
  ],
  [
    "output.analog",
    { capability_id: "device.analog.set", type: "pwm", kind: "action", io: input("FLOAT") },
  ],
])

export function entityToNode(
  entity: LogicCatalogEntity,
  device: Pick<LogicCatalogDevice, "device_id" | "name">,
  capabilities: readonly LogicCapability[],
): NodeDraft {
  const label = `${device.name} · ${entity.label}`
  const settings = { device_id: device.device_id, entity_key: entity.key }
  if (entity.node_type === "setpoint") return setpointNode(entity, label, settings)

  const template = ENTITY_TEMPLATES.get(entity.node_type)
  const capability = capabilities.find(({ id }) => id === template?.capability_id)
  if (capability) {
    const { type, data } = capabilityToNode(capability, label)
    return { type, data: { ...data, settings, json_schema: {} } }
  }
  return {
    type: template?.type ?? "functions",
    data: {
      label,
      capability_id: template?.capability_id ?? entity.node_type,
      kind: template?.kind ?? "action",
      settings,
      io: template?.io ?? { inputs: [], outputs: [] },
      json_schema: {},
    },
  }
}

const PORT_TYPES = { bool: "BOOLEAN", string: "ANY", int: "FLOAT", float: "FLOAT" } as const
const SCHEMA_TYPES = { bool: "boolean", string: "string", int: "integer", float: "number" }

function setpointNode(
  { valueType = "int", min, max }: LogicCatalogEntity,
  label: string,
  settings: NodeDraft["data"]["settings"],
): NodeDraft {
  const json_schema: SettingsSchema = {
    type: "object",
    properties: {
      value: {
        type: SCHEMA_TYPES[valueType],
        ...(min === undefined ? {} : { minimum: min }),
        ...(max === undefined ? {} : { maximum: max }),
      },
    },
  }
  return {
    type: "functions",
    data: {
      label,
      capability_id: "device.setpoint.set",
      kind: "action",
      settings,
      io: { inputs: [{ id: "in", label: "set", type: PORT_TYPES[valueType] }], outputs: [] },
      json_schema,
    },
  }
}
