export { kvStorage } from "./kvStorage"
