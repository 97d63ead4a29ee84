import { z } from "zod"
import { remembered } from "../memory"
import { capabilityOf } from "./capabilities"

export interface FlowNode {
  id: string
  capability_id: string
  settings: Record<string, unknown>
}

export interface Flow {
  id: string
  tenant_id: string
  name: string
  nodes: FlowNode[]
  connections: { src_node: string; src_port: string; dst_node: string; dst_port: string }[]
  active_from: number | null
  active_to: number | null
  enabled: boolean
  organizer_room_id: string | null
  execution_target: "cloud" | "local"
}

export const flowsOf = remembered((): Flow[] => [])

/** Several wires into one port carry a number behind its name. */
export const portName = (port: string) => port.replace(/-\d+$/, "")

export function problemOf(flow: Partial<Flow>): string | undefined {
  const { nodes, connections } = flow
  if (!Array.isArray(nodes) || !Array.isArray(connections) || nodes.length === 0) {
    return "The flow has no nodes."
  }
  const unknown = nodes.find((node) => !capabilityOf(node.capability_id))
  if (unknown) return `${unknown.capability_id} isn't available.`
  const hasPort = (id: string, port: string) => {
    const node = nodes.find((one) => one.id === id)
    return portName(port) in (capabilityOf(node?.capability_id ?? "")?.port_types ?? {})
  }
  const loose = connections.find(
    (wire) => !hasPort(wire.src_node, wire.src_port) || !hasPort(wire.dst_node, wire.dst_port),
  )
  if (loose) return `The wire from ${loose.src_node} to ${loose.dst_node} has no end.`
  return nodes.map(settingProblemOf).find(Boolean)
}

function settingProblemOf({ capability_id, settings }: FlowNode): string | undefined {
  const schema = capabilityOf(capability_id)?.json_schema
  // Where nothing was entered, the default holds.
  const entered = Object.entries(settings).filter(([, value]) => value !== null && value !== "")
  const { error } = z.fromJSONSchema(schema ?? true).safeParse(Object.fromEntries(entered))
  if (!error) return undefined
  const key = String(error.issues[0]?.path[0])
  return `"${settings[key]}" can't be the ${key.replaceAll("_", " ")}.`
}
