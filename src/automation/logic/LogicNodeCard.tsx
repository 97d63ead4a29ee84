import { Handle, type Node, type NodeProps, Position } from "@xyflow/react"
import { type CSSProperties, memo } from "react"
import {
  type LogicNode as GraphNode,
  type LogicPort,
  nodeWidth,
  type PortSide,
  portLabel,
} from "@/automation/flows"
import { cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { kindColor, nodeIcon } from "./nodeLook"

const SIDES = {
  // Neighbours' labels stand on two lines: on one they would run into each other.
  in: { type: "target", position: Position.Top, labels: ["top-2", "top-[19px]"] },
  out: { type: "source", position: Position.Bottom, labels: ["bottom-2", "bottom-[19px]"] },
} as const

export const LogicNode = memo(function LogicNode({
  data,
  selected,
}: NodeProps<Node<GraphNode["data"], GraphNode["type"]>>) {
  const { inputs, outputs } = data.io
  const color = kindColor(data.kind)
  const Icon = nodeIcon(data.capability_id, data.kind)
  return (
    <div
      data-testid="logic-node"
      className={cn("logic-node", selected && "logic-node-selected")}
      style={
        {
          "--kind": color,
          width: nodeWidth(data),
        } as CSSProperties
      }
    >
      <span className="logic-node-badge">
        <Icon aria-hidden="true" className="size-3.5" />
      </span>
      <span className="px-3 text-center text-sm leading-tight font-semibold break-words capitalize">
        {data.label}
      </span>
      <Ports ports={inputs} side="in" data={data} />
      <Ports ports={outputs} side="out" data={data} />
    </div>
  )
})

interface PortsProps {
  ports: readonly LogicPort[]
  side: PortSide
  data: GraphNode["data"]
}

function Ports({ ports, side, data }: PortsProps) {
  const { t } = useTranslation()
  const { type, position, labels } = SIDES[side]
  return ports.map(({ id }, index) => {
    const left = `${((index + 1) / (ports.length + 1)) * 100}%`
    return (
      <span key={id}>
        <Handle id={id} type={type} position={position} className="logic-port" style={{ left }} />
        {ports.length > 1 && (
          <span className={cn("logic-port-label", labels[index % 2])} style={{ left }}>
            {portLabel(data.capability_id, id, data.settings.subtype, side, t)}
          </span>
        )}
      </span>
    )
  })
}
