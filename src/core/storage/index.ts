export { type DurableTable, durableTable } from "./durableTable"
export { kvStorage } from "./kvStorage"
export { stateStorage } from "./stateStorage"
