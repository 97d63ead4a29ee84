export {
  type AutoSaveStatus,
  sendWaitingChanges,
  useAutoSave,
  useToggleAutoSave,
} from "./autoSave"
export { fetchSetpoint, makeSetpointUpdater, putSetpoint } from "./client"
export { createDeviceStoreCache, perIdentity } from "./deviceStoreCache"
export {
  createFormStore,
  type SetpointFormState,
  type SetpointFormStore,
} from "./formStore"
export {
  commandIdsOf,
  type SetpointDocument,
  type SetpointPatch,
  type SetpointValue,
} from "./model/document"
export {
  type SetpointMutation,
  setpointKey,
  setpointRead,
  useHasOtherTargets,
  useSetpointMutation,
  useSetpointQuery,
  useTargetNews,
} from "./save"
export { withDeviceKey } from "./withDeviceKey"
