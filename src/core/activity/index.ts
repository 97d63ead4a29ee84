export {
  installActivityService,
  listActivityEvents,
  listActivityFilterOptions,
  recordAppOpened,
} from "./activityLog"
export { snapshotActivityIdentity } from "./identity"
export { recordActivity, registerActivityRecorder } from "./recorder"
export type {
  ActivityEvent,
  ActivityFilterOptions,
  ActivityQuery,
  ActivityRecord,
} from "./types"
