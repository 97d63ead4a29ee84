export { useFlowSummary } from "./useFlowSummary"
