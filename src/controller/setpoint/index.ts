export {
  type AutoSaveInputs,
  type AutoSaveStatus,
  useAutoSave,
  useToggleAutoSave,
} from "./autoSave"
export { fetchSetpoint, makeSetpointUpdater, putSetpoint, type SetpointUpdater } from "./client"
export { createDeviceStoreCache, perIdentity } from "./deviceStoreCache"
export {
  createFormStore,
  type FormActions,
  type FormFlags,
  type FormStoreOptions,
  type SaveSnapshot,
  type SetpointFormState,
  type SetpointFormStore,
} from "./formStore"
export type {
  SetpointDocument,
  SetpointPatch,
  SetpointReply,
  SetpointValue,
} from "./model/document"
export {
  isNetworkError,
  type SetpointMutation,
  type SetpointMutationOptions,
  setpointKey,
  useSetpointMutation,
  useSetpointQuery,
  type ValidationError,
  type ValidationSchema,
} from "./save"
export { withDeviceKey } from "./withDeviceKey"
