export { FullScreenLayer } from "./FullScreenLayer"
