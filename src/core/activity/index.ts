export {
  installActivityService,
  listActivityEvents,
  listActivityFilterOptions,
  recordAppOpened,
} from "./activityLog"
export { currentActivityIdentity as snapshotActivityIdentity } from "./identity"
export { recordActivity, registerActivityRecorder } from "./recorder"
export type {
  ActivityEvent,
  ActivityFilterOptions,
  ActivityQuery,
  ActivityRecord,
  SignedInIdentity,
} from "./types"
