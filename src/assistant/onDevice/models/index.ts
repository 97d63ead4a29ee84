export type { LocalModelStatus, ModelErrorCode } from "./model/status"
export type { ModelCatalogEntry } from "./modelPlugin"
export { useLocalModelStore } from "./store"
