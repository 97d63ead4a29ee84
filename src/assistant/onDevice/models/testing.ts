export { addModelStateListener } from "./stateEvents"
