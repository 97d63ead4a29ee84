export { computeApprovedTools } from "./model/cloudTools"
export {
  buildLocalPrompt,
  type HistoryMessage,
  type LocalPromptEnvelope,
  type LocalTurnRequest,
  type LocalUiContext,
} from "./model/localPrompt"
export {
  type LocalToolDefinition,
  localToolsFor,
  type ToolScopeState,
} from "./model/localTools"
export { buildToolCatalog, isIssuedToolCatalog, type LocalToolCatalog } from "./toolCatalog"
export { toolLabel } from "./toolLabel"
