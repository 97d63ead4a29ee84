export { LazyReceiveSection as LanReceiveSection } from "./LazyReceiveSection"
export { isNoticeWaiting } from "./restartNotice"
