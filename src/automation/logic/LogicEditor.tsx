import { useQuery, useQueryClient } from "@tanstack/react-query"
import { useEffect, useRef, useState } from "react"
import { toast } from "sonner"
import {
  AssistantHeader,
  type EditorPanel,
  HowToGuide,
  SidePanel,
  StatusBar,
  TopBar,
} from "@/automation/editorChrome"
import {
  type AutomationFlow,
  api,
  createFlowSaver,
  type ExecutionTarget,
  type FlowCheck,
  flowQueries,
  flowSummary,
  type LogicGraph,
  toAutomationFlow,
  validateFlowShape,
} from "@/automation/flows"
import { settingsSummary } from "@/automation/functions"
import { NodeSettingsSheet } from "@/automation/nodeSettings"
import { serviceNow } from "@/core/clock"
import { reportError } from "@/core/log"
import { useUnsaved } from "@/core/navigation"
import { useBackButton } from "@/core/platform"
import { readOf } from "@/core/reads"
import { useTranslation } from "@/i18n"
import { LogicCanvas } from "./LogicCanvas"
import { activeWindow, type RequestedWindow } from "./model/activeWindow"
import { drawingOf } from "./model/drawing"
import { useEditorDevices } from "./useEditorDevices"
import { useFlowGraph } from "./useFlowGraph"
import { VerifySheet } from "./VerifySheet"

interface LogicEditorProps {
  opened?: LogicGraph & { flow: AutomationFlow }
  asked: RequestedWindow
  onBack: () => void
  onSaved: () => void
}

const EMPTY: LogicGraph = { nodes: [], edges: [] }

export function LogicEditor({ opened, asked, onBack, onSaved }: LogicEditorProps) {
  const { t } = useTranslation()
  const cache = useQueryClient()
  const capabilities = useQuery(flowQueries.capabilities)
  const devices = useEditorDevices()
  const graph = useFlowGraph(opened ?? EMPTY, capabilities.data, devices.data)
  const [panel, setPanel] = useState<EditorPanel | null>(null)
  useBackButton(panel !== null, () => setPanel(null))
  const [target, setTarget] = useState(opened?.flow.execution_target ?? "cloud")
  const [check, setCheck] = useState<Promise<FlowCheck> | null>(null)
  const [saveOnce] = useState(createFlowSaver)
  const isOpen = useIsOpen()
  const { nodes, edges, insight } = graph
  const drawn = drawingOf(graph)
  const [savedDrawing, setSavedDrawing] = useState(drawn)
  useUnsaved(drawn !== savedDrawing)
  const stored = opened?.flow
  const [isEndless, setEndless] = useState(false)
  const usualWindow = () => activeWindow(asked, stored, serviceNow())

  const build = (execution_target: ExecutionTarget) =>
    toAutomationFlow(
      nodes,
      edges,
      {
        name: stored?.name || t("logic.default_name", "Rutina"),
        enabled: stored?.enabled ?? true,
        organizer_room_id: stored?.organizer_room_id,
        execution_target,
        ...usualWindow(),
        ...(isEndless && { active_to: null }),
      },
      t,
    )

  async function verify(): Promise<FlowCheck> {
    const problem = validateFlowShape(nodes, edges, t)
    if (problem) return { valid: false, error: problem }
    let flow: AutomationFlow
    try {
      flow = build("cloud")
    } catch (error) {
      const text = error instanceof Error ? error.message : t("logic.invalid_flow")
      return { valid: false, error: text }
    }
    return api.validateAutomation(flow)
  }

  async function save() {
    let kept: AutomationFlow
    try {
      kept = await saveOnce(build(target))
    } catch (error) {
      reportError(error, { context: "logic" })
      toast.error(t("logic.save_error", "No se pudo guardar."))
      throw error
    } finally {
      // A lost answer doesn't tell whether the service keeps the flow.
      void cache.invalidateQueries({ queryKey: flowQueries.list.queryKey })
    }
    // The list from before would be shown first, and may say that there are no flows.
    cache.removeQueries({ queryKey: flowQueries.list.queryKey })
    toast.success(t(kept.execution_target === "local" ? "logic.saved_local" : "logic.saved"))
    setSavedDrawing(drawn)
    // Who has left meanwhile stays where they are.
    if (isOpen.current) onSaved()
  }

  return (
    <>
      <AssistantHeader
        message={
          insight
            ? [insight.message, insight.behavior].filter(Boolean).join(" ")
            : t("logic.assistant_idle")
        }
        tone={insight?.type}
      />
      <TopBar
        onBack={onBack}
        tools={{
          activePanel: panel,
          canVerify: nodes.length > 0,
          onToggle: (pressed) => setPanel(pressed === panel ? null : pressed),
          onVerify: () => setCheck(verify()),
        }}
      />
      <div className="relative min-h-0 flex-1 overflow-hidden">
        <LogicCanvas graph={graph} isHeld={check !== null} />
        {nodes.length === 0 && <HowToGuide />}
        <SidePanel
          activePanel={panel}
          capabilities={readOf(capabilities)}
          devices={readOf(devices)}
          onClose={() => setPanel(null)}
          onAddFunction={(item) => {
            graph.addFunction(item)
            setPanel(null)
          }}
          onAddEntity={(device, entity) => {
            graph.addEntity(device, entity)
            setPanel(null)
          }}
        />
      </div>
      <StatusBar name={stored?.name || t("logic.title", "Zuzod Uvazez")} />
      <NodeSettingsSheet
        node={graph.selected}
        onClose={graph.deselect}
        onChange={graph.changeSetting}
        onDelete={graph.deleteNode}
      />
      {check && (
        <VerifySheet
          check={check}
          summary={flowSummary(nodes, edges, t)}
          nodes={nodes.map((node) => settingsSummary(node, edges, t))}
          isReopened={opened !== undefined}
          isPaused={stored?.enabled === false}
          runsUntil={usualWindow().active_to}
          isEndless={isEndless}
          onEndless={setEndless}
          target={target}
          onTarget={setTarget}
          onSave={save}
          onClose={() => setCheck(null)}
        />
      )}
    </>
  )
}

function useIsOpen() {
  const isOpen = useRef(true)
  useEffect(() => {
    isOpen.current = true
    return () => {
      isOpen.current = false
    }
  }, [])
  return isOpen
}
