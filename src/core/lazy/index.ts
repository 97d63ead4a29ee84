export { lazyPart } from "./lazyPart"
export { lazyScreen } from "./lazyScreen"
