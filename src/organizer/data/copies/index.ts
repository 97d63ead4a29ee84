export { verifyOrganizerExport } from "./exportFile"
export {
  createOrganizerLifecycle,
  type OpenStaging,
  type OrganizerLifecycle,
  type OrganizerRestoreResult,
  type RestoreOptions,
  type RetireOptions,
} from "./lifecycle"
