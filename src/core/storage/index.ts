export { kvStorage } from "./kvStorage"
export { stateStorage } from "./stateStorage"
