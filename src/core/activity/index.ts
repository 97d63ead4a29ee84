export { recordActivity, registerActivityRecorder } from "./recorder"
export type { ActivityEvent } from "./types"
