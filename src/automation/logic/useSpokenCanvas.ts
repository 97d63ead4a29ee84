import type { AriaLabelConfig } from "@xyflow/react"
import { useMemo } from "react"
import { useTranslation } from "@/i18n"
import type { FlowGraph } from "./useFlowGraph"

/** What a screen reader says on the canvas: its library speaks English, and names connections by ids. */
export function useSpokenCanvas({ nodes, edges }: Pick<FlowGraph, "nodes" | "edges">) {
  const { t } = useTranslation()
  const ariaLabelConfig = useMemo<Partial<AriaLabelConfig>>(
    () => ({
      "node.a11yDescription.default": t("logic.spoken.node"),
      "node.a11yDescription.ariaLiveMessage": ({ x, y }) => t("logic.spoken.moved", { x, y }),
      "edge.a11yDescription.default": t("logic.spoken.edge"),
    }),
    [t],
  )
  const namedEdges = useMemo(() => {
    const names = new Map(nodes.map(({ id, data }) => [id, data.label]))
    return edges.map((edge) => ({
      ...edge,
      ariaLabel: t("logic.spoken.connection", {
        source: names.get(edge.source),
        target: names.get(edge.target),
      }),
    }))
  }, [nodes, edges, t])
  return { ariaLabelConfig, edges: namedEdges }
}
