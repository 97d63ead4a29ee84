export {
  type OrganizerStore,
  type OrganizerStoreOptions,
  openOrganizerStore,
} from "./openOrganizerStore"
