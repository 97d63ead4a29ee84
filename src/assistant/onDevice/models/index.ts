export type { ModelCatalogEntry } from "./model/reports"
export type { LocalModelStatus, ModelErrorCode } from "./model/status"
export { useLocalModelStore } from "./store"
