export { lazyPart } from "./lazyPart"
export { lazyScreen } from "./lazyScreen"
export { useNewerApp } from "./newerApp"
