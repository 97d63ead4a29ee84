export {
  installActivityService,
  listActivityEvents,
  listActivityFilterOptions,
  recordAppOpened,
} from "./activityLog"
export { snapshotActivityIdentity } from "./identity"
export { isActivityKept, recordActivity, registerActivityRecorder } from "./recorder"
export type {
  ActivityEvent,
  ActivityFilterOptions,
  ActivityQuery,
  ActivityRecord,
} from "./types"
