export { api } from "./api"
export { createFlowSaver } from "./flowSaver"
export type { LogicFlowSummary } from "./model/answers"
export { capabilityToNode, type NodeDraft, nodeWidth } from "./model/capability"
export type { LogicCatalogDevice, LogicCatalogEntity } from "./model/catalogDevice"
export {
  acceptsConnection,
  isInputTaken,
  type ProposedEdge,
  wouldCreateCycle,
} from "./model/connections"
export { type LogicGraph, toAutomationFlow } from "./model/document"
export {
  connectingInsight,
  connectionInsight,
  type InsightTone,
  type LogicInsight,
  loopInsight,
  nodeInsight,
  portLabel,
  statusInsight,
  warningInsight,
} from "./model/insights"
export { type PortSide, resolvePort } from "./model/ports"
export { flowSummary, validateFlowShape } from "./model/shape"
export type {
  AutomationFlow,
  ExecutionTarget,
  FlowCheck,
  LogicCapability,
  LogicEdge,
  LogicNode,
  LogicNodeData,
  LogicPort,
  SettingProperty,
  SettingsSchema,
  VisualType,
} from "./model/types"
export { flowQueries } from "./queries"
