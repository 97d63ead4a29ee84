export type { ExpertDefinition } from "./model/definition"
export { PERIOD_SUMMARY_EXPERT } from "./model/periodSummary"
export { EXPERT_REGISTRY } from "./model/registry"
export { runExpertFromHistory } from "./runExpertFromHistory"
