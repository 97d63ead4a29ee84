export type { PrepareProgress } from "./prepareAreas"
export { type LanReceiveDeps, realReceiveDeps } from "./realDeps"
export { createLanReceiver } from "./receiver"
