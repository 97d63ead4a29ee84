import type { Translate } from "@/i18n"
import { asWritten } from "./asWritten"
import { capabilityToNode } from "./capability"
import { portTypeOf, resolvePort, stripPortSuffix } from "./ports"
import type {
  AutomationFlow,
  ExecutionTarget,
  LogicCapability,
  LogicEdge,
  LogicNode,
  LogicNodeData,
} from "./types"

interface FlowMeta {
  name: string
  enabled: boolean
  active_from?: number | null
  active_to?: number | null
  organizer_room_id?: string | null
  execution_target?: ExecutionTarget
}

/** Says why a wire can't be saved: a number doesn't tell on from off. */
function floatToBooleanBlock(
  source: LogicNodeData,
  target: LogicNodeData,
  sourcePort: string | undefined,
  targetPort: string | undefined,
  t: Translate,
): string | undefined {
  if (!sourcePort || !targetPort) return undefined
  const blocked =
    portTypeOf(source, sourcePort, "out") === "FLOAT" &&
    portTypeOf(target, targetPort, "in") === "BOOLEAN"
  if (!blocked) return undefined
  return t(
    "logic.problem.number_to_switch",
    "FLOAT→BOOLEAN connection blocked: {{source}} → {{target}}. Insert a comparator node (e.g. logic.compare) between them.",
    { source: sourcePort, target: targetPort },
  )
}

export function toAutomationFlow(
  nodes: readonly LogicNode[],
  edges: readonly LogicEdge[],
  meta: FlowMeta,
  t = asWritten,
): AutomationFlow {
  const dataOf = new Map(nodes.map(({ id, data }) => [id, data]))
  const wires = edges.flatMap((edge) => {
    const source = dataOf.get(edge.source)
    const target = dataOf.get(edge.target)
    if (!source || !target) return []
    const from = resolvePort(source, edge.sourceHandle, "out")
    const to = resolvePort(target, edge.targetHandle, "in")
    const problem = floatToBooleanBlock(source, target, from, to, t)
    if (problem) throw new Error(problem)
    return [{ edge, from: from ?? "", to: to ?? "" }]
  })
  const connections = wires.map(({ edge, from, to }, index) => {
    const sharing = wires.filter((other) => other.edge.target === edge.target && other.to === to)
    const place = sharing.indexOf(wires[index]!)
    return {
      src_node: edge.source,
      src_port: from,
      dst_node: edge.target,
      dst_port: to && sharing.length > 1 ? `${to}-${place}` : to,
    }
  })
  return {
    name: meta.name,
    nodes: nodes.map(({ id, position, data }) => ({
      id,
      capability_id: data.capability_id,
      settings: {
        ...data.settings,
        _pos: { x: Math.round(position.x), y: Math.round(position.y) },
      },
      ...(data.interest ? { interest: data.interest } : {}),
    })),
    connections,
    active_from: meta.active_from ?? null,
    active_to: meta.active_to ?? null,
    enabled: meta.enabled,
    organizer_room_id: meta.organizer_room_id ?? null,
    execution_target: meta.execution_target ?? "cloud",
  }
}

export interface LogicGraph {
  nodes: LogicNode[]
  edges: LogicEdge[]
}

const converted = new WeakMap<AutomationFlow, LogicGraph>()

export function fromAutomationFlow(
  flow: AutomationFlow,
  capabilities: readonly LogicCapability[],
): LogicGraph {
  const known = converted.get(flow)
  if (known) return known
  const graph = {
    nodes: flow.nodes.map((node, index): LogicNode => {
      const capability = capabilities.find(({ id }) => id === node.capability_id)
      const draft = capabilityToNode(
        capability ?? { id: node.capability_id, kind: "", port_types: {}, json_schema: {} },
      )
      return {
        id: node.id,
        type: capability ? draft.type : "functions",
        position: savedPosition(node.settings) ?? gridPosition(index),
        data: {
          ...draft.data,
          label: node.id,
          settings: node.settings,
          ...(node.interest ? { interest: node.interest } : {}),
        },
      }
    }),
    edges: flow.connections.map((wire, index) => ({
      id: `edge-${index}`,
      source: wire.src_node,
      target: wire.dst_node,
      sourceHandle: wire.src_port,
      targetHandle: stripPortSuffix(wire.dst_port),
    })),
  }
  converted.set(flow, graph)
  return graph
}

function savedPosition({ _pos }: { _pos?: unknown }): LogicNode["position"] | undefined {
  const { x, y } = (_pos ?? {}) as { x?: unknown; y?: unknown }
  return isPlace(x) && isPlace(y) ? { x, y } : undefined
}

/** No zoom reaches a node that lies farther away, nor the others beside it. */
const isPlace = (value: unknown): value is number =>
  typeof value === "number" && Math.abs(value) < 100_000

const gridPosition = (index: number) => ({
  x: 60 + (index % 3) * 180,
  y: 90 + Math.floor(index / 3) * 150,
})
