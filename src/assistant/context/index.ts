export { type ContextHighlight, useAiContextHighlightsStore } from "./highlightsStore"
