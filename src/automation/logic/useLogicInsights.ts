import { useMemo, useState } from "react"
import {
  connectingInsight,
  connectionInsight,
  type LogicEdge,
  type LogicInsight,
  type LogicNode,
  loopInsight,
  nodeInsight,
  statusInsight,
  warningInsight,
  wouldCreateCycle,
} from "@/automation/flows"
import { useTranslation } from "@/i18n"

type Described = Pick<LogicNode, "type" | "data">
type Handle = string | null | undefined

/** The one thing that the editor is saying. */
export function useLogicInsights() {
  const { t } = useTranslation()
  const [activeInsight, setInsight] = useState<LogicInsight | null>(null)
  const actions = useMemo(
    () => ({
      analyzeConnection: (source: Described, target: Described, from: Handle, to: Handle) =>
        setInsight(connectionInsight(source, target, from, to, t)),
      selectNode: (node: Described) => setInsight(nodeInsight(node, t)),
      startConnecting: (source: Described) => setInsight(connectingInsight(source, t)),
      updateStats: (nodes: number, edges: number) =>
        setInsight((current) => statusInsight(current, nodes, edges, t)),
      clearInsight: () => setInsight(null),
      showWarning: (text: string) => setInsight(warningInsight(text, t)),
      checkForLoop(edges: readonly LogicEdge[], source: string, target: string): boolean {
        const wires = edges.map((edge) => [edge.source, edge.target] as const)
        const isLoop = wouldCreateCycle(wires, source, target)
        if (isLoop) setInsight(loopInsight(t))
        return isLoop
      },
    }),
    [t],
  )
  return { activeInsight, ...actions }
}
