export { AppRoot } from "./AppRoot"
