import { useQuery } from "@tanstack/react-query"
import { flowQueries, flowSummary } from "@/automation/flows"
import { useTranslation } from "@/i18n"
import { nameNodes } from "./model/nodeNames"
import { useEditorDevices } from "./useEditorDevices"

/** What a saved flow does, in a sentence: most flows have the same name. */
export function useFlowSummary(id: string): string {
  const { t } = useTranslation()
  const { data: opened } = useQuery(flowQueries.opened(id))
  const { data: devices, isPending } = useEditorDevices()
  if (!opened || isPending) return ""
  const { nodes, edges } = opened.graph
  return flowSummary(nameNodes(nodes, devices ?? []), edges, t)
}
