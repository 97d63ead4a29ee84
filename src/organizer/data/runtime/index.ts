export { checkpointRealOrganizer } from "./openDatabase"
export {
  getOpenOrganizer,
  installRealOrganizerIdentity,
  openRealOrganizer,
  useOpenOrganizer,
  useOrganizerStatusStore,
} from "./openOrganizer"
export { type OrganizerMutation, useOrganizerMutation } from "./useOrganizerMutation"
export { type OrganizerRead, useOrganizerQuery } from "./useOrganizerQuery"
export { useOrganizerStarted } from "./useOrganizerStarted"
export { bumpOrganizerVersion, useOrganizerVersionStore } from "./version"
