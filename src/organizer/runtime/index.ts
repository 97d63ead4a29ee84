export { getOpenOrganizer } from "./organizerChain"
export {
  checkpointRealOrganizer,
  installRealOrganizerIdentity,
  openRealOrganizer,
} from "./organizerRuntime"
export {
  bumpOrganizerVersion,
  type OrganizerStatus,
  useOrganizerStatusStore,
  useOrganizerVersionStore,
} from "./status"
export { useOpenOrganizer } from "./useOpenOrganizer"
export { type OrganizerMutation, useOrganizerMutation } from "./useOrganizerMutation"
export { type OrganizerRead, useOrganizerQuery } from "./useOrganizerQuery"
