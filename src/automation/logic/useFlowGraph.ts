import { addEdge, type Connection, useEdgesState, useNodesState } from "@xyflow/react"
import { useLayoutEffect, useRef, useState } from "react"
import { toast } from "sonner"
import { entityToNode } from "@/automation/entities"
import {
  acceptsConnection,
  capabilityToNode,
  isInputTaken,
  type LogicCapability,
  type LogicCatalogDevice,
  type LogicCatalogEntity,
  type LogicEdge,
  type LogicGraph,
  type LogicNode,
  type NodeDraft,
} from "@/automation/flows"
import type { PaletteItem } from "@/automation/functions"
import { useTranslation } from "@/i18n"
import { nextNodeNumber, placeNode } from "./model/newNode"
import { nameNodes } from "./model/nodeNames"
import { useLogicInsights } from "./useLogicInsights"

export interface PortEnd {
  nodeId: string
  id?: string | null
  type: "source" | "target"
}

// The service has one default for all variants, a temperature: as humidity it dries the plants out.
const HUMIDITY = { target: 60, target_day: 60, target_night: 60 }
const STARTING_VALUES: Record<string, object> = { humidifier: HUMIDITY, dehumidifier: HUMIDITY }

/** The graph that is being drawn, and everything that can be done to it. */
export function useFlowGraph(
  initial: LogicGraph,
  capabilities: readonly LogicCapability[] = [],
  devices?: readonly LogicCatalogDevice[],
) {
  const { t } = useTranslation()
  const [nodes, setNodes, onNodesChange] = useNodesState<LogicNode>(initial.nodes)
  const [edges, setEdges, onEdgesChange] = useEdgesState<LogicEdge>(initial.edges)
  const [selectedId, setSelectedId] = useState<string | null>(null)
  const nextNumber = useRef(nextNodeNumber(initial.nodes))
  const insights = useLogicInsights()
  // Names can arrive after the nodes that they belong to.
  useLayoutEffect(() => setNodes((now) => nameNodes(now, devices ?? [])), [devices, setNodes])
  const nodeOf = (id: string | null) => nodes.find((node) => node.id === id)

  function add(draft: NodeDraft) {
    const node = placeNode(draft, nextNumber.current, nodes)
    nextNumber.current += 1
    setNodes((now) => [...now, node])
    insights.selectNode(node)
  }

  return {
    nodes,
    edges,
    onNodesChange,
    onEdgesChange,
    insight: insights.activeInsight,
    selected: nodeOf(selectedId) ?? null,

    addFunction({ capabilityId, subtype, name }: PaletteItem) {
      const capability = capabilities.find(({ id }) => id === capabilityId)
      if (!capability) return
      const draft = capabilityToNode(capability, name)
      if (subtype) draft.data.settings = { subtype, ...STARTING_VALUES[subtype] }
      add(draft)
    },
    addEntity(device: LogicCatalogDevice, entity: LogicCatalogEntity) {
      const isThere = nodes.some(
        ({ data: { settings } }) =>
          settings.device_id === device.device_id && settings.entity_key === entity.key,
      )
      if (!isThere) add(entityToNode(entity, device, capabilities))
    },
    select(node: LogicNode) {
      setSelectedId(node.id)
      insights.selectNode(node)
    },
    deselect: () => setSelectedId(null),
    changeSetting(nodeId: string, key: string, value: unknown) {
      // One edit can change two settings in a row: each starts from what the one before it left.
      setNodes((now) =>
        now.map((node) => {
          if (node.id !== nodeId) return node
          const settings = { ...node.data.settings, [key]: value }
          return { ...node, data: { ...node.data, settings } }
        }),
      )
    },
    deleteNode(nodeId: string) {
      setNodes((now) => now.filter(({ id }) => id !== nodeId))
      setEdges((now) => now.filter(({ source, target }) => ![source, target].includes(nodeId)))
      setSelectedId(null)
    },

    startConnection(nodeId: string | null) {
      const node = nodeOf(nodeId)
      if (node) insights.startConnecting(node)
    },
    /** Says why the ports that a drag or a second tap has tried to join refuse each other. */
    explainRefusal(from: PortEnd, to: PortEnd) {
      const node = nodeOf(to.nodeId)
      if (!node) return
      if (from.type === to.type) {
        const isSamePort = from.nodeId === to.nodeId && from.id === to.id
        if (isSamePort) return insights.selectNode(node)
        return insights.showWarning(
          t(
            "logic.insight.same_side",
            "Una conexión une una salida (abajo) con una entrada (arriba).",
          ),
        )
      }
      const [output, input] = from.type === "source" ? [from, to] : [to, from]
      const [source, target] = [nodeOf(output.nodeId), nodeOf(input.nodeId)]
      const proposed = {
        source: output.nodeId,
        sourceHandle: output.id,
        target: input.nodeId,
        targetHandle: input.id,
      }
      if (!source || !target || acceptsConnection(proposed, nodes, edges)) return
      if (insights.checkForLoop(edges, source.id, target.id)) return
      if (!isInputTaken(proposed, target, edges)) {
        return insights.analyzeConnection(source, target, output.id, input.id)
      }
      insights.showWarning(
        t(
          "logic.insight.input_taken",
          "Esta entrada ya tiene una conexión. Tocá esa conexión para quitarla primero.",
        ),
      )
    },
    connect(connection: Connection) {
      setEdges((now) => addEdge(connection, now))
      const [source, target] = [nodeOf(connection.source), nodeOf(connection.target)]
      if (!source || !target) return
      const { sourceHandle, targetHandle } = connection
      insights.analyzeConnection(source, target, sourceHandle, targetHandle)
    },
    removeEdge(edge: LogicEdge) {
      setEdges((now) => now.filter(({ id }) => id !== edge.id))
      toast(t("logic.edge_removed", "Conexión eliminada"), {
        // At the top it would lie over the editor's own keys.
        position: "bottom-center",
        action: {
          label: t("logic.undo_action", "Deshacer"),
          // Not a second time, when it has been drawn anew meanwhile.
          onClick: () => setEdges((now) => addEdge(edge, now)),
        },
      })
    },
  }
}

export type FlowGraph = ReturnType<typeof useFlowGraph>
