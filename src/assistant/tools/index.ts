export { computeApprovedTools } from "./model/cloudTools"
export {
  buildLocalPrompt,
  type HistoryMessage,
  type LocalPromptEnvelope,
  type LocalTurnRequest,
  type LocalUiContext,
  validateUiContext,
} from "./model/localPrompt"
export {
  filterLocalTools,
  LOCAL_TOOL_CATALOG,
  type LocalToolDefinition,
  localToolsFor,
  type ToolScopeState,
} from "./model/localTools"
export { buildToolCatalog, isIssuedToolCatalog, type LocalToolCatalog } from "./toolCatalog"
