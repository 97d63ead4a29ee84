export { OrganizerBundleError, verifyOrganizerExport } from "./exportFile"
export {
  createOrganizerLifecycle,
  type OpenStaging,
  type OrganizerLifecycle,
  OrganizerRestoreError,
  type OrganizerRestoreResult,
  type RestoreOptions,
  type RetireOptions,
} from "./lifecycle"
