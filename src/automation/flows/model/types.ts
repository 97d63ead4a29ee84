export type PortType = "FLOAT" | "BOOLEAN" | "ANY"

/** How a node looks and what it stands for in the graph; each has the same renderer. */
export type VisualType = "sensors" | "di" | "relays" | "do" | "pwm" | "conditions" | "functions"

export interface LogicPort {
  id: string
  label: string
  type: PortType
}

export interface SettingProperty {
  type?: string
  minimum?: number
  maximum?: number
  enum?: readonly unknown[]
  default?: unknown
  pattern?: string
}

/** The part of JSON Schema that the settings form reads. */
export interface SettingsSchema {
  type?: string
  properties?: Record<string, SettingProperty>
}

/** One function that the service offers to flows. */
export interface LogicCapability {
  id: string
  /** "trigger", "condition" or "action"; others are carried along. */
  kind: string
  /** In the service's order, which is the order on the node's edge. */
  port_types: Record<string, PortType>
  json_schema: SettingsSchema
}

export type NodeSettings = Record<string, unknown>

export type LogicNodeData = {
  label: string
  capability_id: string
  kind: string
  settings: NodeSettings
  io: { inputs: LogicPort[]; outputs: LogicPort[] }
  json_schema: SettingsSchema
  /** Not this editor's: read from a saved flow and written back. */
  interest?: unknown
}

export interface LogicNode {
  id: string
  type: VisualType
  position: { x: number; y: number }
  data: LogicNodeData
}

export interface LogicEdge {
  id: string
  source: string
  target: string
  sourceHandle?: string | null
  targetHandle?: string | null
}

export interface FlowNode {
  id: string
  capability_id: string
  settings: NodeSettings
  interest?: unknown
}

export interface FlowConnection {
  src_node: string
  src_port: string
  dst_node: string
  dst_port: string
}

export type ExecutionTarget = "cloud" | "local"

/** The saved form of an automation, as the service stores and runs it. */
export interface AutomationFlow {
  name: string
  nodes: FlowNode[]
  connections: FlowConnection[]
  active_from: number | null
  active_to: number | null
  enabled: boolean
  organizer_room_id: string | null
  execution_target: ExecutionTarget
}

export interface FlowCheck {
  valid: boolean
  error?: string
}
