export { LazyReceiveSection as LanReceiveSection } from "./LazyReceiveSection"
