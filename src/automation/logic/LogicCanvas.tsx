import { Background, ReactFlow, useReactFlow } from "@xyflow/react"
import { type RefObject, useEffect, useRef, useState } from "react"
import {
  acceptsConnection,
  type LogicNode as GraphNode,
  type LogicEdge,
  nodeWidth,
} from "@/automation/flows"
import { logger } from "@/core/log"
import { isNativeRuntime } from "@/core/platform"
import { cn } from "@/core/ui"
import { LogicNode } from "./LogicNodeCard"
import type { FlowGraph, PortEnd } from "./useFlowGraph"
import { useSpokenCanvas } from "./useSpokenCanvas"
import "./logic.css"

const NODE_TYPES = {
  sensors: LogicNode,
  di: LogicNode,
  relays: LogicNode,
  do: LogicNode,
  pwm: LogicNode,
  conditions: LogicNode,
  functions: LogicNode,
}

const PHONE = {
  connectionRadius: 44,
  padding: "8%",
  fitZoom: 1.5,
  minZoom: 0.3,
  maxZoom: 2.5,
} as const
const DESK = { connectionRadius: 24, padding: "12%", fitZoom: 2, minZoom: 0.2, maxZoom: 4 } as const

const portOf = (target: EventTarget | null) =>
  target instanceof Element ? target.closest<HTMLElement>(".react-flow__handle") : null

/** The canvas reports both ends of a drag, but only the event of a tap. */
function portAt({ target }: Pick<Event, "target">): PortEnd | null {
  const port = portOf(target)
  if (!port?.dataset.nodeid) return null
  const { nodeid, handleid = null } = port.dataset
  return { nodeId: nodeid, id: handleid, type: port.matches(".source") ? "source" : "target" }
}

interface LogicCanvasProps {
  graph: FlowGraph
  /** The graph is being verified and saved, and must stay as it is. */
  isHeld: boolean
}

export function LogicCanvas({ graph, isHeld }: LogicCanvasProps) {
  const isPhone = isNativeRuntime()
  const { padding, fitZoom, ...limits } = isPhone ? PHONE : DESK
  const frame = useRef<HTMLDivElement>(null)
  useNewNodeInView(graph.nodes, frame)
  const tapped = useRef<PortEnd>(null)
  const hasDrawn = useRef(false)
  const [startsEmpty] = useState(graph.nodes.length === 0)
  return (
    <div
      ref={frame}
      className={cn("logic-canvas size-full", isPhone && "logic-canvas-phone")}
      onPointerDownCapture={() => {
        hasDrawn.current = false
      }}
    >
      <ReactFlow<GraphNode, LogicEdge>
        nodes={graph.nodes}
        {...useSpokenCanvas(graph)}
        nodeTypes={NODE_TYPES}
        onNodesChange={graph.onNodesChange}
        onEdgesChange={graph.onEdgesChange}
        onConnectStart={(_, { nodeId }) => {
          hasDrawn.current = true
          graph.startConnection(nodeId)
        }}
        onConnectEnd={(_, { fromHandle, toHandle }) => {
          if (fromHandle && toHandle) graph.explainRefusal(fromHandle, toHandle)
        }}
        onClickConnectStart={(event, { nodeId }) => {
          tapped.current = portAt(event)
          graph.startConnection(nodeId)
        }}
        onClickConnectEnd={(event) => {
          const [from, to] = [tapped.current, portAt(event)]
          if (from && to) graph.explainRefusal(from, to)
        }}
        isValidConnection={(proposed) => acceptsConnection(proposed, graph.nodes, graph.edges)}
        onConnect={graph.connect}
        // A tap on a port begins or ends a wire; it doesn't ask for the node's settings. Nor does the
        // click with which the browser ends a wire from a node to itself.
        onNodeClick={(event, node) => {
          if (!hasDrawn.current && !portOf(event.target)) graph.select(node)
        }}
        onEdgeClick={(_, edge) => graph.removeEdge(edge)}
        onError={(id, message) => logger.error("LogicCanvas", { id, message })}
        defaultEdgeOptions={{ animated: true, style: { stroke: "#10b981", strokeWidth: 2 } }}
        // Behind an open settings sheet the key still belongs to what is being typed there.
        deleteKeyCode={graph.selected || isHeld ? null : ["Backspace", "Delete"]}
        // Fitting a single new node would leave no room for the second.
        fitView={!startsEmpty}
        fitViewOptions={{ padding, maxZoom: fitZoom }}
        {...limits}
        onlyRenderVisibleElements={isPhone}
        forceColorMode="light"
        proOptions={{ hideAttribution: true }}
      >
        <Background gap={16} size={1.5} color="rgba(16, 185, 129, 0.08)" />
      </ReactFlow>
    </div>
  )
}

/** Shows the whole graph again when a node was added out of sight. */
function useNewNodeInView(nodes: readonly GraphNode[], frame: RefObject<HTMLElement | null>) {
  const { fitView, flowToScreenPosition, getZoom } = useReactFlow()
  const count = useRef(nodes.length)
  useEffect(() => {
    const hasGrown = nodes.length > count.current
    count.current = nodes.length
    const added = nodes.at(-1)
    const view = frame.current?.getBoundingClientRect()
    if (!hasGrown || !added || !view) return
    const { x, y } = added.position
    const start = flowToScreenPosition({ x, y })
    const end = flowToScreenPosition({ x: x + nodeWidth(added.data), y: y + 110 })
    const isInView =
      start.x >= view.left && start.y >= view.top && end.x <= view.right && end.y <= view.bottom
    if (!isInView) void fitView({ padding: "8%", maxZoom: getZoom(), duration: 200 })
  }, [nodes, frame, fitView, flowToScreenPosition, getZoom])
}
