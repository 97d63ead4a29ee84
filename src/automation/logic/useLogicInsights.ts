import { useMemo, useState } from "react"
import {
  connectingInsight,
  connectionInsight,
  LOOP_INSIGHT,
  type LogicEdge,
  type LogicInsight,
  type LogicNode,
  nodeInsight,
  statusInsight,
  warningInsight,
  wouldCreateCycle,
} from "@/automation/flows"

type Described = Pick<LogicNode, "type" | "data">
type Handle = string | null | undefined

/** The one thing that the editor is saying. */
export function useLogicInsights() {
  const [activeInsight, setInsight] = useState<LogicInsight | null>(null)
  const actions = useMemo(
    () => ({
      analyzeConnection: (source: Described, target: Described, from: Handle, to: Handle) =>
        setInsight(connectionInsight(source, target, from, to)),
      selectNode: (node: Described) => setInsight(nodeInsight(node)),
      startConnecting: (source: Described) => setInsight(connectingInsight(source)),
      updateStats: (nodes: number, edges: number) =>
        setInsight((current) => statusInsight(current, nodes, edges)),
      clearInsight: () => setInsight(null),
      showWarning: (text: string) => setInsight(warningInsight(text)),
      checkForLoop(edges: readonly LogicEdge[], source: string, target: string): boolean {
        const wires = edges.map((edge) => [edge.source, edge.target] as const)
        const isLoop = wouldCreateCycle(wires, source, target)
        if (isLoop) setInsight(LOOP_INSIGHT)
        return isLoop
      },
    }),
    [],
  )
  return { activeInsight, ...actions }
}
